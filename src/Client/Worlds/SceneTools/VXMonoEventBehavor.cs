using Client.Lua;
using Engine.Collisions;

namespace Client.Worlds.SceneTools;

/// <summary>Calls a script function when something enters or leaves the object's trigger volume.</summary>
[ForScripts]
public sealed class VXMonoEventBehavor : ScriptComponent
{
    private LuaFunctionRef? _callback;

    /// <summary>Replaces the function, which gets the other collider and 1 for entering or 0 for leaving.</summary>
    public void SetCallBack(LuaFunctionRef? callback) => this.Hold(ref _callback, callback);

    public override void OnTriggerEnter(Collider other) => _callback?.Call(other, 1);

    public override void OnTriggerExit(Collider other) => _callback?.Call(other, 0);
}
