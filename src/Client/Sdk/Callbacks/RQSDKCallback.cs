using Engine.Device;

namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 1 reports.</summary>
[ForScripts]
public sealed partial class RQSDKCallback : RecordReceiver<RQSDKCallback, RQCallbackObj>, INamedReceiver
{
    /// <summary>The code of reports that bring none, and of a photo that was cut out well.</summary>
    private const string PlainCode = "10000";

    private static readonly PerWorld<Action<string, string>?> HeadPhotoCallback = new();

    static ReceiverNames INamedReceiver.Names { get; } = new("RQAndroidCallback", "RQCallback");

    /// <summary>Adds a function that gets the address of the player's new photo, and "1" when it is round.</summary>
    public static void AddOnHeadPhotoCallback(Action<string, string> handler) => HeadPhotoCallback.Value += handler;

    public static void RemoveOnHeadPhotoCallback(Action<string, string> handler) => HeadPhotoCallback.Value -= handler;

    public void OnSdkCallback(string report) => Deliver(report);

    protected override void Prepare(RQCallbackObj record)
    {
        record.code ??= PlainCode;
        if (DeviceInfo.Platform != PlatformKind.IPhone)
            return;
        if (record.callBackEvent == callbackCropPhotoFinish_IOS)
        {
            bool isDone = record.code == PlainCode;
            HeadPhotoCallback.Value?.Invoke(isDone ? record.url ?? "" : "", isDone ? record.iscircle ?? "" : "0");
        }
        if (record.callBackEvent == callbackLaunchVideoFinish_IOS)
            SDKProxy.InitSDK();
    }
}
