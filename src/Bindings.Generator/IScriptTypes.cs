using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>What the crossing of values has to know about the types that scripts see.</summary>
internal interface IScriptTypes
{
    /// <summary>For each type of delegate that scripts pass: the method that calls the script function. None where a <c>LuaFunctionRef</c> is taken instead.</summary>
    Dictionary<string, string>? Callbacks { get; }

    /// <summary>Whether scripts may hold an object of a type.</summary>
    bool IsKnown(ITypeSymbol type);

    /// <summary>The nearest ancestor of a type that is bound; none for most.</summary>
    BoundClass? AncestorOf(ITypeSymbol type);

    /// <summary>Offers an enumeration to scripts.</summary>
    void AddEnumeration(INamedTypeSymbol type);
}
