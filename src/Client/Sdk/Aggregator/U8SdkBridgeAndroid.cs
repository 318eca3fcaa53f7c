/*
 * Carries each operation to a method of the Android activity by its name. CallActivity logs a
 * JavaException and returns the default, so a support query that fails reads as false, and the
 * operation behind it is then not called.
 */
using System.Text.Json;
using Client.Sdk.Android;

namespace Client.Sdk.Aggregator;

/// <summary>The aggregator's SDK in the Android application. Records travel as JSON.</summary>
public sealed class U8SdkBridgeAndroid : U8SdkBridge
{
    /// <summary>
    /// Fetched once, when the bridge is made; off Android this throws a JavaException.
    /// </summary>
    private readonly IJavaObject _activity = AndroidPlayer.CurrentActivity;

    public override void Login() => _activity.CallActivity("login");

    public override bool Logout()
    {
        if (CallIf(IsSupportLogout(), "logout"))
            return true;
        Log.Info("U8 Dont Support Logout!!!");
        return false;
    }

    public override bool ShowAccountCenter() => CallIf(IsSupportAccountCenter(), "showAccountCenter");

    /// <summary>
    /// The member vip is left out of the JSON by its JsonIgnore.
    /// </summary>
    public override void SubmitGameData(SdkUserInfo info) => _activity.CallActivity("submitExtraData", JsonSerializer.Serialize(info));

    public override bool ExitSdk() => CallIf(IsSupportExit(), "exit");

    public override void Pay(SdkRecord order) => _activity.CallActivity("pay", JsonSerializer.Serialize(order));

    public override bool IsSupportExit() => _activity.CallActivity<bool>("isSupportExit");

    public override bool IsSupportAccountCenter() => _activity.CallActivity<bool>("isSupportAccountCenter");

    public override bool IsSupportLogout() => _activity.CallActivity<bool>("isSupportLogout");

    public override void ShowSDKTip(string text) => _activity.CallActivity("showSDKTip", text);

    /// <summary>
    /// True says that the operation is supported, not that it worked: a failed call is only logged.
    /// </summary>
    private bool CallIf(bool isSupported, string method)
    {
        if (isSupported)
            _activity.CallActivity(method);
        return isSupported;
    }
}
