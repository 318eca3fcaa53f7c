namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 10.</summary>
[ForScripts]
public sealed class SolvigSDKCallback : EventReceiver<SolvigSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(solvigsdk_callback)", "SolvigLuaCallback");

    public void OnPaySuc(string payload)
    {
        LogEntry(payload);
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }
}
