using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

internal static class TypeLevels
{
    /// <summary>A type and its ancestors, nearest first.</summary>
    public static IEnumerable<ITypeSymbol> Levels(this ITypeSymbol type)
    {
        for (ITypeSymbol? level = type; level is not null; level = level.BaseType)
            yield return level;
    }
}
