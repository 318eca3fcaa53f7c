using Client.Lua;
using Engine.Collisions;

namespace Client.Worlds.SceneTools;

/// <summary>Calls a script function when something enters or leaves the object's trigger volume.</summary>
public sealed class VXMonoEventBehavor : ScriptComponent
{
    private LuaFunctionRef? _callback;

    /// <summary>Replaces the function, which gets the other collider and 1 for entering or 0 for leaving.</summary>
    public void SetCallBack(LuaFunctionRef? callback)
    {
        _callback?.Release();
        _callback = callback;
    }

    public override void OnTriggerEnter(Collider other) => Report(other, 1);

    public override void OnTriggerExit(Collider other) => Report(other, 0);

    /// <remarks>Not left to the destroy callback, which objects that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        base.ReleaseResources();
        SetCallBack(null);
    }

    private void Report(Collider other, int isEntering)
    {
        if (_callback is null || LuaStateHolder.state is not { } state)
            return;
        nint L = state.GetL();
        LuaNativeApi.GetRef(L, _callback.Ref);
        LuaHelper.PushObject(L, other, nameof(Collider));
        LuaNativeApi.lua_pushinteger(L, isEntering);
        state.Call(2);
    }
}
