using System.Text.Json;
using Client.Lua;
using Engine;

namespace Client.Sdk;

/// <summary>Hears the outcomes of a channel's SDK and passes them to the scripts. The SDK knows it by the name of its object.</summary>
/// <typeparam name="TRecord">What the SDK reports, in its own layout.</typeparam>
public abstract class SdkCallbackReceiver<TRecord> : ScriptComponent where TRecord : class
{
    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    private LuaFunctionRef? _callback;

    /// <summary>Replaces the script function that gets each report.</summary>
    public void RegisterSDKCallback(LuaFunctionRef? callback) => this.Hold(ref _callback, callback);

    /// <summary>Makes the receiver unless its object is there already.</summary>
    protected static void Create<TReceiver>(string objectName) where TReceiver : SdkCallbackReceiver<TRecord>
    {
        if (!GameObject.Find(objectName).Exists())
            new GameObject(objectName) { SurvivesSceneLoads = true }.AddComponent<TReceiver>();
    }

    /// <param name="report">JSON; what can't be read reaches nobody.</param>
    protected void Deliver(string report)
    {
        try
        {
            if (JsonSerializer.Deserialize<TRecord>(report, WithFields) is { } record)
                _callback?.Call(ScriptValue.Of(record));
        }
        catch (JsonException error)
        {
            Log.Warning($"{GameObject.Name}: a report of the channel's SDK can't be read: {error.Message}");
        }
    }
}
