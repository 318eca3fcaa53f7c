/*
 * Hands each JSON report to RecordReceiver, which fills a KiroCallbackObj for the scripts and
 * drops text that is no object.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Hears the messenger of channel 4.</summary>
[ForScripts]
public sealed class KiroSDKCallback : RecordReceiver<KiroSDKCallback, KiroCallbackObj>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("KiroCallback", "KiroCallback");

    public void OnSdkCallback(string report) => Deliver(report);
}
