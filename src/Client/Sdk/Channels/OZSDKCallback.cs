namespace Client.Sdk.Channels;

/// <summary>Hears the SDK of channel 2.</summary>
public sealed class OZSDKCallback : SdkCallbackReceiver<OZSDKCallbackObj>
{
    public static void InitSdkCallBack() => Create<OZSDKCallback>("OZCallback");

    /// <summary>The SDK calls this by its name.</summary>
    public void AndroidCallback(string report) => Deliver(report);
}
