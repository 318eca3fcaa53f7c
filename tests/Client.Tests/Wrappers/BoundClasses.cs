using Bindings;
using Client.Lua;
using Engine.Samples;

namespace Client.Tests.Wrappers;

/// <summary>Sample classes whose wrappers are generated like those of the program.</summary>
[Bind(typeof(Gauge))]
[Bind(typeof(FineGauge))]
[Bind(typeof(Lamp))]
[Bind(typeof(Torch))]
[Bind(typeof(Color))]
public sealed partial class BoundClasses : LuaClassSource;
