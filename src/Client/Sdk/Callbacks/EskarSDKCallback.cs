namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 11 reports.</summary>
[ForScripts]
public sealed class EskarSDKCallback : SharedEventReceiver<EskarSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(eskarsdk_callback)", "EskarnLuaCallback");
}
