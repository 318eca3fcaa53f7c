using Client.Lua;

namespace Client.Sdk.Callbacks;

/// <summary>Hears the outcomes of a channel's SDK and passes them to the scripts.</summary>
/// <remarks>The SDK knows the object and the public methods of its receiver by their names.</remarks>
public abstract class SdkCallbackReceiver : ScriptComponent
{
    private static readonly string Stars = new('*', 23);

    private LuaFunctionRef? _callback;

    /// <summary>Whether somebody waits for reports.</summary>
    protected bool IsHeard => _callback is not null && LuaStateHolder.state is not null;

    /// <summary>Replaces the script function that gets each report.</summary>
    public void RegisterSDKCallback(LuaFunctionRef? callback) => this.Hold(ref _callback, callback);

    protected void CallScripts(params ReadOnlySpan<ScriptValue> arguments) => _callback?.Call(arguments);

    protected static void LogReport(ReceiverNames names, string report)
    {
        Log.Info($"{Stars}{names.LogTag} LOG START{Stars}");
        Log.Secret(LogKind.Log, names.PayloadTag, report);
        Log.Info($"{Stars}{names.LogTag} LOG END{Stars}**");
    }

    /// <summary>Makes the object of a receiver, which stays for the run.</summary>
    protected static T Create<T>(ReceiverNames names) where T : SdkCallbackReceiver
        => new GameObject(names.ObjectName) { SurvivesSceneLoads = true }.AddComponent<T>();
}
