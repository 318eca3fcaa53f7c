/*
 * Adds payments and common answers to the reports of EventReceiver. Each method logs its text and
 * passes it on unparsed with an event number.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 8 reports.</summary>
[ForScripts]
public sealed class KoreaSDKCallback : EventReceiver<KoreaSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(koreasdk_callback)", "KoreaSDKCallback", "KoreaLuaCallback :");

    public void OnPaySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload);

    public void OnCommonCallBack(string payload) => Report(SdkCallbackEvent.Common, payload);
}
