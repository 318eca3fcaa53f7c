/*
 * Takes JSON reports through AndroidCallback, the method name that the sender must use, and has
 * RecordReceiver turn each into an OZSDKCallbackObj for the scripts.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 2 reports.</summary>
[ForScripts]
public sealed class OZSDKCallback : RecordReceiver<OZSDKCallback, OZSDKCallbackObj>, INamedReceiver
{
    public const int callbackLoginEvent = 1;
    public const int callbackLogoutEvent = 2;
    public const int callbackPayEvent = 3;

    static ReceiverNames INamedReceiver.Names { get; } = new("OZCallback", "Callback", "AndroidCallback :");

    public void AndroidCallback(string report) => Deliver(report);
}
