namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 12.</summary>
public sealed class PeluSDKCallback : SharedEventReceiver<PeluSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(pelusdk_callback)", "PeluLuaCallback");

    public void OnPaiySuc(string payload)
    {
        LogEntry(payload);
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }
}
