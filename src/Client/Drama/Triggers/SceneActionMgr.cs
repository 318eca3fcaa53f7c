using Client.Core;
using Client.Lua;

namespace Client.Drama.Triggers;

/// <summary>Tells the scripts what the player sets off.</summary>
[ForScripts]
public sealed class SceneActionMgr : ScriptComponent
{
    private LuaFunctionRef? _callback;

    /// <summary>Made at its first use; it outlives scenes.</summary>
    public static SceneActionMgr instance => Singleton<SceneActionMgr>.Instance;

    /// <summary>Whose steps count.</summary>
    public GameObject? hostPlayer { get; set; }

    /// <summary>Replaces the function, which gets the kind of an action and its trigger.</summary>
    public void RegTriggleCallBack4Lua(LuaFunctionRef? callback) => this.Hold(ref _callback, callback);

    internal void TriggleAction(SceneActionKind kind, SceneActionTrigger trigger) => _callback?.Call((int)kind, trigger);
}
