namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 13 reports.</summary>
[ForScripts]
public sealed class MorlaneSDKCallback : SharedEventReceiver<MorlaneSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(morlanesdk_callback)", "MorlaneLuaCallback");
}
