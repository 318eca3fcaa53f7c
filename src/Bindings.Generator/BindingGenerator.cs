using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>Writes a wrapper for each class in the table of bound classes, and the data that the registrar reads.</summary>
[Generator]
public sealed class BindingGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor LeftOut = new("BIND1", "Members that scripts don't get",
        "Scripts don't get these members of {0}: {1}. Bind the types that they need, write them by hand in {2}, or mark them [NotForScripts].",
        "Bindings", DiagnosticSeverity.Error, isEnabledByDefault: true);

    private static readonly DiagnosticDescriptor NameClash = new("BIND2", "Two types of one name",
        "Scripts can't tell these types apart: {0}", "Bindings", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        IncrementalValueProvider<(List<SourceFile> Files, List<Diagnostic> Problems)> results
            = context.CompilationProvider.Select(static (compilation, _) => Write(compilation));
        context.RegisterSourceOutput(results.SelectMany(static (result, _) => result.Files),
            static (output, file) => output.AddSource(file.Name, file.Text));
        context.RegisterSourceOutput(results.SelectMany(static (result, _) => result.Problems),
            static (output, problem) => output.ReportDiagnostic(problem));
    }

    private static (List<SourceFile> Files, List<Diagnostic> Problems) Write(Compilation compilation)
    {
        if (compilation.GetSymbolsWithName("BoundClasses", SymbolFilter.Type).FirstOrDefault() is not INamedTypeSymbol table)
            return ([], []);
        BoundTypes types = new(table.GetAttributes().Where(attribute => attribute.AttributeClass?.Name == "BindAttribute"), compilation);
        List<SourceFile> files = types.Classes.Select(bound => new SourceFile(bound.Wrapper + ".g.cs", new WrapperWriter(types, bound).Write())).ToList();
        files.Add(new("BoundClasses.g.cs", TableWriter.Write(types, table.ContainingNamespace.ToDisplayString())));
        List<Diagnostic> problems = types.Classes.Where(bound => bound.LeftOut.Count > 0)
            .Select(bound => Diagnostic.Create(LeftOut, bound.Line, bound.Name, string.Join(", ", bound.LeftOut), bound.Wrapper))
            .ToList();
        problems.AddRange(types.FindNameClashes().Select(clash => Diagnostic.Create(NameClash, table.Locations[0], clash)));
        return (files, problems);
    }
}
