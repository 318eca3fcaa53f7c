namespace Client.Sdk.Callbacks;

/// <summary>Hears the JT SDK, which no channel uses at present.</summary>
public sealed class JTSDKCallback : RecordReceiver<JTSDKCallback, JTSDKCallbackObj>, INamedReceiver
{
    public const int callbackLoginEvent = 1;
    public const int callbackLogoutEvent = 2;
    public const int callbackPayEvent = 3;

    static ReceiverNames INamedReceiver.Names { get; } = new("JTCallback", "Callback", "AndroidCallback :");

    public void AndroidCallback(string report) => Deliver(report);
}
