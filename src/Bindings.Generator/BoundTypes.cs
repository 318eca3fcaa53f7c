using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>All bound classes and enumerations, and what follows from their being bound.</summary>
internal sealed class BoundTypes : IScriptTypes
{
    private readonly Dictionary<ISymbol, BoundClass> _byType = new(SymbolEqualityComparer.Default);
    private readonly HashSet<ISymbol> _known = new(SymbolEqualityComparer.Default);
    private readonly Dictionary<ISymbol, string> _enumerations = new(SymbolEqualityComparer.Default);

    public BoundTypes(IEnumerable<AttributeData> lines, Compilation compilation)
    {
        Compilation = compilation;
        foreach (AttributeData line in lines)
        {
            if (line.ConstructorArguments[0].Value is not INamedTypeSymbol type)
                continue;
            if (line.AttributeClass?.Name == "BindAttribute")
                _byType[type] = new(type) { Only = Marks.Option<string>(line, "Only")?.Split((char[]?)null, System.StringSplitOptions.RemoveEmptyEntries) };
            else
            {
                foreach ((INamedTypeSymbol marked, AttributeData mark) in Marks.MarkedIn(type.ContainingAssembly.GlobalNamespace))
                    Add(marked, mark);
            }
        }
        Classes = _byType.Values.OrderBy(bound => bound.Name, System.StringComparer.Ordinal).ToList();
        foreach (BoundClass bound in Classes)
            Place(bound);
    }

    public Compilation Compilation { get; }

    public IReadOnlyList<BoundClass> Classes { get; }

    /// <summary>The enumerations with their names for scripts.</summary>
    public IEnumerable<KeyValuePair<ISymbol, string>> Enumerations
        => _enumerations.OrderBy(pair => pair.Value, System.StringComparer.Ordinal);

    /// <summary>For each type of delegate that scripts pass: the method that calls the script function.</summary>
    public Dictionary<string, string> Callbacks { get; } = [];

    /// <summary>Whether scripts may hold an object of a type: it, an ancestor or something derived from it is bound.</summary>
    public bool IsKnown(ITypeSymbol type) => _known.Contains(type.OriginalDefinition) || AncestorOf(type) is not null;

    public BoundClass? Find(ITypeSymbol type) => _byType.TryGetValue(type, out BoundClass bound) ? bound : null;

    public BoundClass? AncestorOf(ITypeSymbol type) => type.Levels().Skip(1).Select(Find).FirstOrDefault(ancestor => ancestor is not null);

    /// <summary>Offers an enumeration to scripts, as all are that a bound member uses.</summary>
    public void AddEnumeration(INamedTypeSymbol type)
    {
        if (type.DeclaredAccessibility == Accessibility.Public && !_enumerations.ContainsKey(type))
            _enumerations.Add(type, type.Name);
    }

    /// <summary>The classes and enumerations that have one name for scripts.</summary>
    public IEnumerable<string> FindNameClashes()
        => Classes.Select(bound => new KeyValuePair<ISymbol, string>(bound.Type, bound.Name)).Concat(_enumerations)
            .GroupBy(pair => pair.Value)
            .Where(group => group.Skip(1).Any())
            .Select(group => $"'{group.Key}' is the name of {string.Join(" and ", group.Select(pair => pair.Key.ToDisplayString()))}");

    private void Add(INamedTypeSymbol type, AttributeData mark)
    {
        if (type.TypeKind == TypeKind.Enum)
            _enumerations[type] = Marks.Option<string>(mark, "Name") ?? type.Name;
        else
            _byType[type] = new(type) { OnlyMarked = Marks.Option<bool>(mark, "OnlyMarked"), Without = Marks.Option<string>(mark, "Without") };
    }

    private void Place(BoundClass bound)
    {
        bool hasParent = false;
        bound.Levels.Add(bound.Type);
        foreach (INamedTypeSymbol level in bound.Type.Levels().Cast<INamedTypeSymbol>())
        {
            if (level.SpecialType is SpecialType.System_Object or SpecialType.System_ValueType)
                break;
            _known.Add(level.OriginalDefinition);
            bound.IsEngineObject |= level.Name == "EngineObject";
            if (hasParent || SymbolEqualityComparer.Default.Equals(level, bound.Type))
                continue;
            if (_byType.TryGetValue(level, out BoundClass parent))
            {
                bound.Parent = parent.Name;
                hasParent = true;
            }
            else
                bound.Levels.Add(level);
        }
        foreach (INamedTypeSymbol contract in bound.Type.AllInterfaces)
        {
            if (!contract.ContainingNamespace.ToDisplayString().StartsWith("System", System.StringComparison.Ordinal))
                _known.Add(contract.OriginalDefinition);
        }
    }
}
