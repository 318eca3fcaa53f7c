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
        IncrementalValuesProvider<SourceFile> files = context.SyntaxProvider
            .ForAttributeWithMetadataName("Bindings.BindAttribute",
                predicate: static (_, _) => true,
                transform: static (table, _) => Write(table))
            .SelectMany(static (files, _) => files);
        context.RegisterSourceOutput(files, static (output, file) => output.AddSource(file.Name, file.Text));
    }

    private static ImmutableArray<SourceFile> Write(GeneratorAttributeSyntaxContext table)
    {
        BoundTypes types = new(table.Attributes, table.SemanticModel.Compilation);
        ImmutableArray<SourceFile>.Builder files = ImmutableArray.CreateBuilder<SourceFile>();
        foreach (BoundClass bound in types.Classes)
            files.Add(new(bound.Wrapper + ".g.cs", new WrapperWriter(types, bound).Write()));
        files.Add(new("BoundClasses.g.cs", TableWriter.Write(types)));
        return files.ToImmutable();
    }
}
