using System.Collections;
using Client.Lua;

namespace Bindings;

/// <summary>The table of all classes that scripts see.</summary>
/// <remarks>
/// A class comes in with all its public members, under their C# names. Enumerations that bound members use come along by
/// themselves. A member that needs more than the usual conversions is written by hand: a public <c>static int Name(nint L)</c>
/// in <c>Wrappers/{Class}Wrap.cs</c>.
/// </remarks>
[BindAssemblyOf(typeof(GameObject))]
[BindAssemblyOf(typeof(LuaClassSource))]
[Bind(typeof(Quaternion))]
[Bind(typeof(Matrix4x4))]
[Bind(typeof(BinaryReader), Only = """
    ReadBoolean ReadByte ReadDouble ReadInt16 ReadInt32 ReadSByte ReadSingle ReadUInt16 ReadUInt32 ReadInt64 ReadUInt64
    """)]
[Bind(typeof(BinaryWriter), Only = "Flush")]
[Bind(typeof(IEnumerator), Only = "")] // the steps of a routine, for StartRoutine
public sealed partial class BoundClasses : LuaClassSource
{
    /// <summary>Tells the registrar of these classes. Must precede the Lua state.</summary>
    public static void Install() => LuaClassRegistrar.Use(new BoundClasses());
}
