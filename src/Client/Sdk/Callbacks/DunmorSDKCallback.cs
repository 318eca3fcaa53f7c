namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 16.</summary>
[ForScripts]
public sealed class DunmorSDKCallback : SharedEventReceiver<DunmorSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(dunmorsdk_callback)", "DunmorLuaCallback");

    public void OnPaiySuc(string payload)
    {
        LogEntry(payload);
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }

    public void OnSwitchLogin()
    {
        LogEntry();
        Forward(SdkCallbackEvent.Logout, "");
    }
}
