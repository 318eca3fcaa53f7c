namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 15.</summary>
[ForScripts]
public sealed class Morlane2SDKCallback : SharedEventReceiver<Morlane2SDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(morlane2sdk_callback)", "Morlane2SDKCallback");

    public void OnPaiySuc(string payload)
    {
        LogEntry(payload);
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }
}
