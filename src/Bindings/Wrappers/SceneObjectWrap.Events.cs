using Client.Lua;
using Client.UI;
using Engine.UI.Events;

namespace Bindings.Wrappers;

/// <summary>Script functions that listen to events of the user interface, and a text for each object.</summary>
internal static partial class SceneObjectWrap
{
    public static int AddEngineEventListener(nint L)
    {
        (GameObject target, UIEventBase happened) = CheckListener(L, nameof(AddEngineEventListener));
        target.GetOrAddComponent<LuaEngineEventListener>().AddHandler(happened);
        return 0;
    }

    public static int RemoveEngineEventListener(nint L)
    {
        (GameObject target, UIEventBase happened) = CheckListener(L, nameof(RemoveEngineEventListener));
        return LuaResult.Give(L, target.GetComponent<LuaEngineEventListener>()?.RemoveHandler(happened) == true);
    }

    public static int RemoveEngineEventListeners(nint L)
    {
        foreach (LuaEngineEventListener listener in CheckTarget(L, nameof(RemoveEngineEventListeners)).GetComponents<LuaEngineEventListener>())
            listener.RemoveAllHandlers();
        return 0;
    }

    public static int RemoveEngineEventListenersInChildren(nint L)
    {
        GameObject target = CheckTarget(L, nameof(RemoveEngineEventListenersInChildren));
        foreach (LuaEngineEventListener listener in target.GetComponentsInChildren<LuaEngineEventListener>(includeInactive: true))
            listener.RemoveAllHandlers();
        return 0;
    }

    public static int SetUIUserData(nint L)
    {
        Target(L).GetOrAddComponent<UIUserData>().data = LuaNativeApi.ToString(L, 2);
        return 0;
    }

    public static int GetUIUserData(nint L) => LuaResult.Give(L, Target(L).GetComponent<UIUserData>()?.GetData() ?? "");

    /// <summary>Checks object, event and function, and leaves the function on top.</summary>
    private static (GameObject Target, UIEventBase Event) CheckListener(nint L, string member)
    {
        GameObject target = CheckTarget(L, member);
        UIEventBase happened = LuaHelper.CheckObject<UIEventBase>(L, 2, member) ?? throw LuaArgument.NullObject();
        LuaHelper.CheckFunction(L, 3, member);
        LuaNativeApi.lua_settop(L, 3);
        return (target, happened);
    }

    private static GameObject CheckTarget(nint L, string member)
        => LuaHelper.CheckObject<GameObject>(L, 1, member) ?? throw LuaArgument.NullObject();
}
