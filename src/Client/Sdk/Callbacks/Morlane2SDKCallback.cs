namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 15 reports.</summary>
[ForScripts]
public sealed class Morlane2SDKCallback : SharedEventReceiver<Morlane2SDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(morlane2sdk_callback)", "Morlane2SDKCallback");
}
