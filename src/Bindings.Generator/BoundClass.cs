using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>A class that scripts see.</summary>
internal sealed class BoundClass(INamedTypeSymbol type)
{
    public INamedTypeSymbol Type { get; } = type;

    /// <summary>The name that scripts use.</summary>
    public string Name => Type.Name;

    /// <summary>The class that holds the functions for scripts.</summary>
    public string Wrapper => WrapperOf(Type);

    /// <summary>The Lua name of the parent; empty without one.</summary>
    public string Parent { get; set; } = "";

    /// <summary>The members to generate of a class that isn't ours; none: all public ones.</summary>
    public string[]? Only { get; set; }

    /// <summary>Whether only members are generated that bear a mark of their own.</summary>
    public bool OnlyMarked { get; set; }

    /// <summary>An inherited member that isn't generated.</summary>
    public string? Without { get; set; }

    /// <summary>This class and the ancestors below the parent, whose members it offers as its own.</summary>
    public List<INamedTypeSymbol> Levels { get; } = [];

    public bool IsEngineObject { get; set; }

    /// <summary>The names and functions for scripts, in order.</summary>
    public List<KeyValuePair<string, string>> Members { get; } = [];

    /// <summary>Public members that scripts don't get though nothing says so, with the reason.</summary>
    public List<string> LeftOut { get; } = [];

    public static string WrapperOf(INamedTypeSymbol type) => type.Name == "GameObject" ? "SceneObjectWrap" : type.Name + "Wrap";

    public bool Offers(ISymbol member)
        => OnlyMarked ? Marks.ForScripts(member) is not null : member.Name != Without && (Only is null || Only.Contains(member.Name));
}
