namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 14 reports.</summary>
[ForScripts]
public sealed class VistorSDKCallback : SharedEventReceiver<VistorSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(vistorsdk_callback)", "VistorLuaCallback");
}
