/*
 * Reports channel 17's payments as event 2, handing Report the text "OnPaySuc", which differs from
 * the name OnPaiySuc that the SDK calls.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 17 reports.</summary>
[ForScripts]
public sealed class Tavren2SDKCallback : EventReceiver<Tavren2SDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(tavren2sdk_callback)", "Tavren2LuaCallback");

    public void OnPaiySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload, "OnPaySuc");
}
