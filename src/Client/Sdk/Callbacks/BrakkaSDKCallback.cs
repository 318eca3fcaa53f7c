namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 7.</summary>
[ForScripts]
public sealed class BrakkaSDKCallback : EventReceiver<BrakkaSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(brakkasdk_callback)", "BrakkaLuaCallback");

    public void OnPaySuc(string payload)
    {
        LogEntry(payload);
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }
}
