using Bindings;
using Client.Lua;

namespace Client.Tests.Wrappers;

/// <summary>Sample classes whose wrappers are generated like those of the program.</summary>
[BindAssemblyOf(typeof(Lamp))]
[Bind(typeof(Color))]
public sealed partial class BoundClasses : LuaClassSource;
