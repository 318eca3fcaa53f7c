/*
 * Connects channel 10's SDK to the shared event reporting: the SDK finds the object and OnPaySuc
 * by name, and payloads pass to the scripts as event 2.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 10 reports.</summary>
[ForScripts]
public sealed class SolvigSDKCallback : EventReceiver<SolvigSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(solvigsdk_callback)", "SolvigLuaCallback");

    public void OnPaySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload);
}
