/*
 * Finds the classes and members that carry attributes for scripts. MarkedIn walks a namespace
 * through TypesIn, nested types included, and pairs a type with the mark that ForScripts finds on
 * it. Option then reads a named argument of such a mark.
 */
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>What classes and members say about scripts.</summary>
internal static class Marks
{
    public static AttributeData? ForScripts(ISymbol symbol) => Find(symbol, "ForScriptsAttribute");

    public static bool IsNotForScripts(ISymbol symbol) => Find(symbol, "NotForScriptsAttribute") is not null;

    /// <summary>
    /// A name that isn't set, or a value that isn't a T, gives the default: null for a string,
    /// false for a bool.
    /// </summary>
    public static T? Option<T>(AttributeData mark, string name)
        => mark.NamedArguments.FirstOrDefault(argument => argument.Key == name).Value.Value is T value ? value : default;

    /// <summary>The marked types of an assembly with their marks.</summary>
    public static IEnumerable<(INamedTypeSymbol Type, AttributeData Mark)> MarkedIn(INamespaceOrTypeSymbol space)
        => from type in TypesIn(space) let mark = ForScripts(type) where mark is not null select (type, mark);

    /// <summary>All types of a namespace, and those within them.</summary>
    public static IEnumerable<INamedTypeSymbol> TypesIn(INamespaceOrTypeSymbol space)
    {
        foreach (INamespaceOrTypeSymbol member in space.GetMembers().OfType<INamespaceOrTypeSymbol>())
        {
            if (member is INamedTypeSymbol type)
                yield return type;
            foreach (INamedTypeSymbol inner in TypesIn(member))
                yield return inner;
        }
    }

    /// <summary>
    /// Compares the simple name alone, whatever the namespace, and sees just the attributes on the
    /// symbol itself, not inherited ones.
    /// </summary>
    private static AttributeData? Find(ISymbol symbol, string name)
        => symbol.GetAttributes().FirstOrDefault(attribute => attribute.AttributeClass?.Name == name);
}
