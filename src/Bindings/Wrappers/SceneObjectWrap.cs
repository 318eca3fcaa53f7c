using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>The scene object as scripts see it: with the members of its transform, searches, listeners and components by name.</summary>
internal static partial class SceneObjectWrap
{
    /// <summary>Makes a new object with a name.</summary>
    public static int GameObject(nint L) => Push(L, new GameObject(LuaNativeApi.ToString(L, 1) ?? ""));

    public static int CreatePrimitive(nint L)
        => PushFound(L, Engine.Scene.GameObject.CreatePrimitive(LuaNativeApi.lua_tointeger(L, 1)));

    public static int Find(nint L) => PushFound(L, Engine.Scene.GameObject.Find(Text(L, 1)));

    public static int FindWithTag(nint L) => PushFound(L, Engine.Scene.GameObject.FindWithTag(Text(L, 1)));

    /// <summary>The same search under its second name.</summary>
    public static int FindByTag(nint L) => FindWithTag(L);

    private static int Push(nint L, GameObject? target) => LuaHelper.PushObject(L, target, nameof(Engine.Scene.GameObject));

    /// <summary>Pushes an object under the class that argument 2 names, if it does.</summary>
    private static int PushFound(nint L, GameObject? target)
        => LuaNativeApi.lua_isstring(L, 2) ? LuaHelper.PushObject(L, target, Text(L, 2)) : Push(L, target);

    private static string Text(nint L, int index)
        => LuaNativeApi.ToString(L, index) ?? throw new LuaException($"argument {index}: text expected, got {LuaNativeApi.TypeNameAt(L, index)}");

    /// <summary>The scene object behind an argument. One that C# destroyed in this frame still does; later it is an error.</summary>
    private static GameObject Target(nint L, int index = 1) => Bound(L, index).Transform.GameObject;

    private static GameObject Bound(nint L, int index)
        => LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? target)
            ? (GameObject?)target ?? throw LuaArgument.NullObject()
            : throw new LuaException("Lua traceback:");

    /// <summary>The transform of the object that a member is called on.</summary>
    private static Transform TransformOf(nint L) => Bound(L, 1) is var target && target.Exists() ? target.Transform : throw LuaArgument.NullObject();
}
