using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>Functions may hand out objects of every class: scripts see them under the nearest one that is bound.</summary>
internal sealed class AnyTypes : IScriptTypes
{
    public Dictionary<string, string>? Callbacks => null;

    /// <remarks>Also what doesn't exist: the compiler says so better.</remarks>
    public bool IsKnown(ITypeSymbol type)
        => type.TypeKind is TypeKind.Class or TypeKind.Interface or TypeKind.Struct or TypeKind.Error && !type.IsRefLikeType;

    public BoundClass? AncestorOf(ITypeSymbol type) => null;

    public void AddEnumeration(INamedTypeSymbol type) { }
}
