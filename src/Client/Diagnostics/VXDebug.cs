using Client.Core;
using Client.Input;
using Client.Lua;
using Client.Settings;
using Engine.Input;

namespace Client.Diagnostics;

/// <summary>Hands the engine log to the scripts, and opens their console.</summary>
[ForScripts]
public sealed class VXDebug : ScriptComponent
{
    /// <summary>Messages kept for scripts that don't take them yet; the oldest go first.</summary>
    private const int MostPending = 1000;

    private readonly Queue<(LogKind Kind, string Text)> _pending = new();

    /// <summary>While set, actors don't report their movement to the scripts.</summary>
    public bool IsClientMove;

    public static VXDebug Instance
        => Singleton<VXDebug>.FindOr(static () => ClientHost.Instance.GameObject.GetOrAddComponent<VXDebug>());

    public static void init() => _ = Instance;

    public override void OnCreate()
    {
        GameObject.SurvivesSceneLoads = true;
        Log.ReceivedWithSecrets += HandleLog;
    }

    public override void OnDestroy() => Log.ReceivedWithSecrets -= HandleLog;

    public override void OnFrame()
    {
        if (TouchInput.GetKeyDown(KeyCode.BackQuote) && TouchInput.GetKey(KeyCode.LeftShift)
            && ScriptFunction.Exists("ToggleDebugConsole"))
            ScriptFunction.Call("ToggleDebugConsole");
    }

    private void HandleLog(string message, string stackTrace, LogKind kind)
    {
        CommonUtil.FilterLogMessage(ref message, ref stackTrace, ref kind);
        _pending.Enqueue((kind, message));
        if (kind is not (LogKind.Log or LogKind.Warning))
            _pending.Enqueue((kind, stackTrace));
        while (_pending.Count > MostPending)
            _pending.Dequeue();
        DeliverPending();
    }

    /// <remarks>What the scripts log while they take a message goes to the other handlers of the log only.</remarks>
    private void DeliverPending()
    {
        while (_pending.Count > 0 && ScriptFunction.Exists("OnEngineLog"))
        {
            (LogKind kind, string text) = _pending.Dequeue();
            ScriptFunction.Call("OnEngineLog", (int)kind, text);
        }
    }
}
