using System.Text.Json;
using System.Text.Json.Serialization;
using Client.Lua;
using Engine;

namespace Client.Sdk.Callbacks;

/// <summary>A receiver that hands the scripts a record of what its SDK reports.</summary>
/// <typeparam name="TSelf">The receiver's own class.</typeparam>
/// <typeparam name="TRecord">What the SDK reports, in its own layout.</typeparam>
public abstract class RecordReceiver<TSelf, TRecord> : SdkCallbackReceiver
    where TSelf : RecordReceiver<TSelf, TRecord>, INamedReceiver
    where TRecord : class
{
    private static readonly JsonSerializerOptions WithFields = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
    };

    /// <summary>Makes the receiver unless its object is there already.</summary>
    public static void InitSdkCallBack()
    {
        if (!GameObject.Find(TSelf.Names.ObjectName).Exists())
            Create<TSelf>(TSelf.Names);
    }

    /// <param name="report">JSON; what can't be read reaches nobody.</param>
    protected void Deliver(string report)
    {
        LogReport(TSelf.Names, report);
        try
        {
            if (JsonSerializer.Deserialize<TRecord>(report, WithFields) is not { } record)
                return;
            Prepare(record);
            CallScripts(ScriptValue.Of(record));
        }
        catch (JsonException error)
        {
            Log.Warning($"{GameObject.Name}: a report of the channel's SDK can't be read: {error.Message}");
        }
    }

    /// <summary>Runs before the scripts get a record.</summary>
    protected virtual void Prepare(TRecord record) { }
}
