namespace Client.Sdk.Channels;

/// <summary>Hears the SDK of channel 1.</summary>
public sealed class RQSDKCallback : SdkCallbackReceiver<RQCallbackObj>
{
    public static void InitSdkCallBack() => Create<RQSDKCallback>("RQAndroidCallback");

    /// <summary>The SDK calls this by its name.</summary>
    public void OnSdkCallback(string report) => Deliver(report);
}
