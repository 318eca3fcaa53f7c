using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>Says where a class that files name has the name of another one.</summary>
[Generator]
public sealed class ComponentNames : IIncrementalGenerator
{
    private static readonly string[] Named = ["Engine.Scene.Component", "Engine.Assets.DataAsset"];

    private static readonly DiagnosticDescriptor NameClash = new("BIND4", "Two components of one name",
        "Files and scripts can't tell {0} apart. Rename one.", "Bindings", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context) => context.RegisterSourceOutput(context.CompilationProvider, Check);

    private static void Check(SourceProductionContext output, Compilation compilation)
    {
        HashSet<ISymbol> bases = new(Named.Select(compilation.GetTypeByMetadataName).OfType<ISymbol>(), SymbolEqualityComparer.Default);
        if (bases.Count == 0)
            return;
        string engine = bases.First().ContainingAssembly.Name;
        IEnumerable<INamedTypeSymbol> classes =
            from assembly in compilation.SourceModule.ReferencedAssemblySymbols.Concat([compilation.Assembly])
            where assembly.Name == engine || assembly.Modules.Any(module => module.ReferencedAssemblies.Any(reference => reference.Name == engine))
            from type in Marks.TypesIn(assembly.GlobalNamespace)
            where !type.IsAbstract && type.Levels().Any(bases.Contains)
            select type;
        foreach (IGrouping<string, INamedTypeSymbol> clash in classes.GroupBy(type => type.Name).Where(group => group.Skip(1).Any()))
        {
            Location? location = clash.SelectMany(type => type.Locations).LastOrDefault(location => location.IsInSource);
            output.ReportDiagnostic(Diagnostic.Create(NameClash, location, string.Join(" and ", clash.Select(type => type.ToDisplayString()))));
        }
    }
}
