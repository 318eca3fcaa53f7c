namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 13.</summary>
[ForScripts]
public sealed class MorlaneSDKCallback : SharedEventReceiver<MorlaneSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(morlanesdk_callback)", "MorlaneLuaCallback");

    public void OnPaiySuc(string payload)
    {
        LogEntry(payload);
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }
}
