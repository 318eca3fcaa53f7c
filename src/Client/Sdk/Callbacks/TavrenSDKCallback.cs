namespace Client.Sdk.Callbacks;

/// <summary>Hears the SDK of channel 9.</summary>
[ForScripts(Without = nameof(RegisterSDKCallbackNative))]
public sealed class TavrenSDKCallback : SharedEventReceiver<TavrenSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(tavrensdk_callback)", "TavrenLuaCallback");

    public void OnPaiySuc(string payload)
    {
        LogEntry(payload, "OnPaySuc");
        Forward(SdkCallbackEvent.PaiySuc, payload);
    }
}
