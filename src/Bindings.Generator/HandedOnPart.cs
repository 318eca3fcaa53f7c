using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>A property whose members scripts find on its owner, such as the transform of a scene object.</summary>
internal sealed class HandedOnPart(IPropertySymbol property)
{
    private readonly string _owner = TypeCrossing.NameOf(property.ContainingType);

    public INamedTypeSymbol Type { get; } = (INamedTypeSymbol)property.Type;

    /// <summary>The part's own property that leads to its owner.</summary>
    private string Back { get; } = property.Type.Levels().SelectMany(level => level.GetMembers().OfType<IPropertySymbol>())
        .First(back => SymbolEqualityComparer.Default.Equals(back.Type, property.ContainingType)).Name;

    /// <summary>Finds the part of the object that a member is called on.</summary>
    public string Receiver => $"{TypeCrossing.NameOf(Type)} self = LuaArgument.Bound<{_owner}>(L, 1).{property.Name};";

    public bool IsPart(ITypeSymbol type) => SymbolEqualityComparer.Default.Equals(type, Type);

    /// <summary>Scripts pass the owner of another part.</summary>
    public string Read(string index) => $"LuaArgument.Given<{_owner}>(L, {index})?.{property.Name}";

    /// <summary>The owner, as an expression.</summary>
    public string OwnerOf(string part) => $"({part})?.{Back}";
}
