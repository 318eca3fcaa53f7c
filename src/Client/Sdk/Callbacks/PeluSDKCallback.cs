namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 12 reports.</summary>
public sealed class PeluSDKCallback : SharedEventReceiver<PeluSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(pelusdk_callback)", "PeluLuaCallback");
}
