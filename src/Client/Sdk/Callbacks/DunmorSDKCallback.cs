/*
 * Reports a change of account as the Logout event with an empty text, so the scripts get no number
 * of its own for it.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 16 reports.</summary>
[ForScripts]
public sealed class DunmorSDKCallback : SharedEventReceiver<DunmorSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(dunmorsdk_callback)", "DunmorLuaCallback");

    public void OnSwitchLogin() => Report(SdkCallbackEvent.Logout);
}
