/*
 * Adds payments to the common reports of EventReceiver, and passes their text to the scripts under
 * the number of PaiySuc.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 7 reports.</summary>
[ForScripts]
public sealed class BrakkaSDKCallback : EventReceiver<BrakkaSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(brakkasdk_callback)", "BrakkaLuaCallback");

    public void OnPaySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload);
}
