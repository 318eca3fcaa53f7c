using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>Writes a wrapper for each class in the table of bound classes, and the data that the registrar reads.</summary>
[Generator]
public sealed class BindingGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        IncrementalValuesProvider<SourceFile> files = context.CompilationProvider.SelectMany(static (compilation, _) => Write(compilation));
        context.RegisterSourceOutput(files, static (output, file) => output.AddSource(file.Name, file.Text));
    }

    private static ImmutableArray<SourceFile> Write(Compilation compilation)
    {
        INamedTypeSymbol? table = compilation.GetTypeByMetadataName("Bindings.BoundClasses");
        if (table is null)
            return [];
        BoundTypes types = new(table.GetAttributes().Where(attribute => attribute.AttributeClass?.Name == "BindAttribute"), compilation);
        ImmutableArray<SourceFile>.Builder files = ImmutableArray.CreateBuilder<SourceFile>();
        foreach (BoundClass bound in types.Classes)
            files.Add(new(bound.Wrapper + ".g.cs", new WrapperWriter(types, bound).Write()));
        files.Add(new("BoundClasses.g.cs", TableWriter.Write(types)));
        return files.ToImmutable();
    }
}
