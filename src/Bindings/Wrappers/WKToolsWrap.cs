using Client.Lua;
using Engine.WKit;
using Engine.WKit.Widgets;

namespace Bindings.Wrappers;

internal static partial class WKToolsWrap
{
    /// <summary>Adds a widget of the class that argument 2 names as a child of argument 1, above all that are there.</summary>
    public static int AddWidget(nint L)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found) || found is not GameObject parent || !parent.Exists())
            throw LuaArgument.NullObject();
        string? name = LuaNativeApi.ToString(L, 2);
        if (ComponentTypeTable.Find(name) is not { IsAbstract: false } type || !typeof(WKWidget).IsAssignableFrom(type))
            throw new LuaException($"argument 2: the class of a widget expected, got {name}");
        return LuaHelper.PushObjectAs(L, WKTools.AddWidget(parent, type), name!);
    }

    /// <summary>Destroys an object and lets the script's hold on it go at once.</summary>
    public static int Destroy(nint L)
    {
        nint address = LuaNativeApi.lua_touserdata(L, 1);
        if (LuaHelper.TryGetObject(address, out object? found))
            (found as EngineObject)?.Destroy();
        LuaHelper.RemoveObject(address);
        return 0;
    }
}
