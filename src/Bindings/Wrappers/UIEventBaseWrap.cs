using Client.Lua;
using Engine.UI.Events;

namespace Bindings.Wrappers;

/// <summary>Script functions that listen to an event, whatever values it brings. They go with the event's component.</summary>
internal static partial class UIEventBaseWrap
{
    /// <summary>Holds what listens to events of no component.</summary>
    private static readonly PerWorld<GameObject?> Unowned = new();

    public static int AddListener(nint L)
    {
        UIEventBase happened = Check(L, nameof(AddListener));
        Listener(happened).AddHandler(happened);
        return 0;
    }

    /// <summary>Takes a function back; false when it doesn't listen.</summary>
    public static int RemoveListener(nint L)
    {
        UIEventBase happened = Check(L, nameof(RemoveListener));
        return LuaResult.Give(L, Listener(happened).RemoveHandler(happened));
    }

    public static int RemoveAllListeners(nint L)
    {
        UIEventBase happened = LuaArgument.Object<UIEventBase>(L, 1);
        Listener(happened).RemoveHandlers(happened);
        happened.RemoveAllListeners();
        return 0;
    }

    /// <summary>Leaves the function on top.</summary>
    private static UIEventBase Check(nint L, string member)
    {
        UIEventBase happened = LuaArgument.Object<UIEventBase>(L, 1);
        LuaHelper.CheckFunction(L, 2, member);
        LuaNativeApi.lua_settop(L, 2);
        return happened;
    }

    private static LuaEngineEventListener Listener(UIEventBase happened)
    {
        if (happened.Owner is { } owner)
            return owner.Exists() ? owner.GameObject.GetOrAddComponent<LuaEngineEventListener>() : throw LuaArgument.NullObject();
        ref GameObject? unowned = ref Unowned.Value;
        if (!unowned.Exists())
            unowned = new("listeners to events of no object") { SurvivesSceneLoads = true };
        return unowned.GetOrAddComponent<LuaEngineEventListener>();
    }
}
