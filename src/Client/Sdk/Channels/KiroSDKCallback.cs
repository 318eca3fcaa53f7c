namespace Client.Sdk.Channels;

/// <summary>Hears the Kiro account service, which channels 3 and 4 log in with.</summary>
public sealed class KiroSDKCallback : SdkCallbackReceiver<KiroCallbackObj>
{
    public static void InitSdkCallBack() => Create<KiroSDKCallback>("KiroCallback");

    /// <summary>The SDK calls this by its name.</summary>
    public void OnSdkCallback(string report) => Deliver(report);
}
