/*
 * Turns each JSON report into an RQCallbackObj for the scripts, and acts on two iPhone events
 * itself. OnSdkCallback gives the text to Deliver in the base class, which fills the record, calls
 * Prepare and then calls the scripts. Prepare fills in a missing code and, on iPhones only, tells
 * the photo handlers or starts the SDK.
 */
using Engine.Device;

namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 1 reports.</summary>
[ForScripts]
public sealed class RQSDKCallback : RecordReceiver<RQSDKCallback, RQCallbackObj>, INamedReceiver
{
    /// <summary>The code of reports that bring none, and of a photo that was cut out well.</summary>
    private const string PlainCode = "10000";

    // The numbers and codes that scripts compare a report with. The SDK for iPhones has its own.
    public const int callbackInitEvent = 0;
    /// <summary>
    /// SimulatedStore writes this number and others of this set into its records, so they must
    /// match what the scripts compare with.
    /// </summary>
    public const int callbackLoginEvent = 1;
    public const int callbackLogoutEvent = 2;
    public const int callbackPayEvent = 3;
    public const int callbackGetOtherProperty = 4;
    public const int callbackVoiceInit = 5;
    public const int callbackVoiceEnterRoom = 6;
    public const int callbackVoiceOpenOrCloseMic = 7;
    public const int callbackVoiceOpenOrCloseSpeaker = 8;
    public const int callbackVoiceQuiteRoom = 9;
    public const int callbackVoiceChangeMode = 10;
    public const int callbackVoiceStartRecord = 11;
    public const int callbackVoiceStopRecord = 12;
    public const int callbackVoiceUploadRecord = 13;
    public const int callbackVoicePlayRecord = 14;
    public const int callbackVoiceStopPlayRecord = 15;
    public const int callbackVoiceTranslateRecord = 16;
    public const int callbackShareEvent = 17;
    public const int callbackSupportUserCenter = 18;
    public const int callbackSupportLogout = 19;
    public const int callbackSupportQuestionnaire = 20;
    public const int callbackSupportGetQuestionnaireUrl = 21;

    public const string callbackMethodSuccess = "0";
    public const string callbackMethodFail = "-1";
    public const string callbackMethodCancel = "-2";

    public const int callbackInitEvent_IOS = 0;
    public const int callbackLoginEvent_IOS = 1;
    public const int callbackLogoutEvent_IOS = 2;
    public const int callbackPayEvent_IOS = 3;
    /// <summary>
    /// From here the two sets part: 4 is sharing here but callbackGetOtherProperty above, so a
    /// number means something only together with the platform.
    /// </summary>
    public const int callbackShareEvent_IOS = 4;
    public const int callbackUploadFile_IOS = 5;
    public const int callbackSpeechToText_IOS = 6;
    public const int callbackLaunchVideoFinish_IOS = 7;
    public const int callbackCropPhotoFinish_IOS = 8;
    public const int callbackPlayRecordFinish_IOS = 9;
    public const int callbackFAQRoleLevel_IOS = 10;

    /// <summary>
    /// Holds one chain of handlers for each world, and null while there are none, hence the null
    /// check before the call.
    /// </summary>
    private static readonly PerWorld<Action<string, string>?> HeadPhotoCallback = new();

    static ReceiverNames INamedReceiver.Names { get; } = new("RQAndroidCallback", "RQCallback");

    /// <summary>Adds a function that gets the address of the player's new photo, and "1" when it is round.</summary>
    public static void AddOnHeadPhotoCallback(Action<string, string> handler) => HeadPhotoCallback.Value += handler;

    /// <summary>
    /// Delegates are matched by method and target, so a newly written lambda removes nothing and
    /// raises no error.
    /// </summary>
    public static void RemoveOnHeadPhotoCallback(Action<string, string> handler) => HeadPhotoCallback.Value -= handler;

    public void OnSdkCallback(string report) => Deliver(report);

    protected override void Prepare(RQCallbackObj record)
    {
        // Comes before the platform check, so the scripts get a code on every platform, and a
        // cropped photo reported without one counts as done.
        record.code ??= PlainCode;
        if (DeviceInfo.Platform != PlatformKind.IPhone)
            return;
        if (record.callBackEvent == callbackCropPhotoFinish_IOS)
        {
            // Handlers hear of failures too: a code of "-1" gives them "" and "0", whatever
            // address the record holds.
            bool isDone = record.code == PlainCode;
            HeadPhotoCallback.Value?.Invoke(isDone ? record.url ?? "" : "", isDone ? record.iscircle ?? "" : "0");
        }
        // Runs before the scripts hear that the video has ended, as Deliver calls them only after
        // Prepare.
        if (record.callBackEvent == callbackLaunchVideoFinish_IOS)
            SDKProxy.InitSDK();
    }
}
