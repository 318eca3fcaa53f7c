using Client.Lua;

namespace Bindings;

/// <summary>The table of all classes that scripts see; each subsystem has a file for its own.</summary>
/// <remarks>
/// A line binds a class with all its public members, under their C# names. Enumerations that bound members use come along
/// by themselves. A member that needs more than the usual conversions is written by hand: a public
/// <c>static int Name(nint L)</c> in <c>Wrappers/{Class}Wrap.cs</c>.
/// </remarks>
public sealed partial class BoundClasses : LuaClassSource
{
    /// <summary>Tells the registrar of these classes. Must precede the Lua state.</summary>
    public static void Install() => LuaClassRegistrar.Use(new BoundClasses());
}
