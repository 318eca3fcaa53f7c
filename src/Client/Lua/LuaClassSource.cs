namespace Client.Lua;

/// <summary>The classes and enumerations that scripts see, as data; the functions behind the names are found when needed.</summary>
public abstract class LuaClassSource
{
    /// <summary>
    /// For each class its name, its parent's name (may be empty), its type and the names of its members, in texts that end
    /// with a zero byte. An empty text ends the members, another one the classes.
    /// </summary>
    public abstract ReadOnlySpan<byte> Classes { get; }

    /// <summary>For each enumeration its name, then name and value of each field; ended like the classes.</summary>
    public abstract ReadOnlySpan<byte> Enumerations { get; }

    /// <summary>The address of a <c>static int (nint L)</c>: a member of a class, both by their place in the list.</summary>
    public abstract nint FunctionAt(int type, int member);
}
