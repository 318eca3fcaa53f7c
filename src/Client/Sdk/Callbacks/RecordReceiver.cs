using Client.Lua;

namespace Client.Sdk.Callbacks;

/// <summary>A receiver that hands the scripts a record of what its SDK reports.</summary>
/// <typeparam name="TSelf">The receiver's own class.</typeparam>
/// <typeparam name="TRecord">What the SDK reports, in its own layout.</typeparam>
public abstract class RecordReceiver<TSelf, TRecord> : SdkCallbackReceiver
    where TSelf : RecordReceiver<TSelf, TRecord>, INamedReceiver
    where TRecord : class, new()
{
    /// <summary>Makes the receiver unless its object is there already.</summary>
    public static void InitSdkCallBack()
    {
        if (!GameObject.Find(TSelf.Names.ObjectName).Exists())
            Create<TSelf>(TSelf.Names);
    }

    /// <param name="report">A JSON object. A member of another kind is converted, or keeps its default.</param>
    protected void Deliver(string report)
    {
        LogReport(TSelf.Names, report);
        if (SdkReport.Read(report) is not { } members)
        {
            Log.Warning($"{GameObject.Name}: a report of the channel's SDK is no JSON object");
            return;
        }
        TRecord record = SdkReport.Make<TRecord>(members);
        Prepare(record);
        CallScripts(ScriptValue.Of(record));
    }

    /// <summary>Runs before the scripts get a record.</summary>
    protected virtual void Prepare(TRecord record) { }
}
