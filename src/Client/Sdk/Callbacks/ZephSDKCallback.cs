namespace Client.Sdk.Callbacks;

/// <summary>Hears the chat platform of channel 3.</summary>
[ForScripts]
public sealed class ZephSDKCallback : RecordReceiver<ZephSDKCallback, ZephCallbackObj>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("ZephCallback", "ZephCallback");

    public void OnSdkCallback(string report) => Deliver(report);
}
