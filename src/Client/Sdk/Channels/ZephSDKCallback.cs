namespace Client.Sdk.Channels;

/// <summary>Hears the Zeph account service, which channels 3 and 4 log in with.</summary>
public sealed class ZephSDKCallback : SdkCallbackReceiver<ZephCallbackObj>
{
    public static void InitSdkCallBack() => Create<ZephSDKCallback>("ZephCallback");

    /// <summary>The SDK calls this by its name.</summary>
    public void OnSdkCallback(string report) => Deliver(report);
}
