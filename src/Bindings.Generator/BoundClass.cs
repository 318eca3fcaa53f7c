using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>One line of the table of bound classes.</summary>
internal sealed class BoundClass(INamedTypeSymbol type, string wrapper)
{
    public INamedTypeSymbol Type { get; } = type;

    /// <summary>The name that scripts use.</summary>
    public string Name => Type.Name;

    /// <summary>The class that holds the functions for scripts.</summary>
    public string Wrapper { get; } = wrapper;

    /// <summary>The place of the line.</summary>
    public Location? Line { get; set; }

    /// <summary>The Lua name of the parent; empty without one.</summary>
    public string Parent { get; set; } = "";

    /// <summary>The members to generate; none: all public ones.</summary>
    public string[]? Only { get; set; }

    /// <summary>This class and the ancestors below the parent, whose members it offers as its own.</summary>
    public List<INamedTypeSymbol> Levels { get; } = [];

    public bool IsEngineObject { get; set; }

    /// <summary>The names and functions for scripts, in order.</summary>
    public List<KeyValuePair<string, string>> Members { get; } = [];

    /// <summary>Public members that scripts don't get though nothing says so, with the reason.</summary>
    public List<string> LeftOut { get; } = [];

    public bool Offers(string member) => Only is null || Only.Contains(member);
}
