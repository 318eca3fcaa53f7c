/*
 * Translates the SDK operations into calls by name on the Android activity, passing whole field
 * arrays where StoreSdk passes one field. Subclasses supply the login and logout names, and a
 * subclass that needs setting up must override Init, which does nothing by default. Operations not
 * overridden here keep the defaults of IRQSDK, some of which throw.
 */
using Client.Sdk.Android;
using Engine.Device;

namespace Client.Sdk.Channels;

/// <summary>A store whose SDK takes nearly everything, with all fields of a list as arguments.</summary>
/// <remarks>The channels name the methods for login and logout differently.</remarks>
public abstract class FullSdk(string loginMethod, string logoutMethod) : IRQSDK
{
    /// <summary>
    /// Taken once, when the SDK is constructed; the two questionnaire methods look up the current
    /// activity at call time instead.
    /// </summary>
    private readonly IJavaObject _activity = AndroidPlayer.CurrentActivity;

    public override void Login() => _activity.CallActivity(loginMethod);

    public override void Logout() => _activity.CallActivity(logoutMethod);

    public override void Paiy(string[] orderFields) => _activity.CallActivity("pay", orderFields);

    public override void ShowFloatView() => _activity.CallActivity("showFloatView");

    public override void RemoveFloatView() => _activity.CallActivity("removeFloatView");

    /// <remarks>The SDK reports its answer to the scripts later.</remarks>
    public override bool IsSupportLogout()
    {
        // This only asks. The false below says nothing about what the SDK supports, so callers
        // must wait for the report.
        _activity.CallActivity("isSupportloginOut");
        return false;
    }

    public override void SubmitGameData(string[] roleData) => _activity.CallActivity("submitGameData", roleData);

    /// <inheritdoc cref="IsSupportLogout"/>
    public override bool IsSupportUserCenter()
    {
        _activity.CallActivity("isSupportUserCenter");
        return false;
    }

    /// <summary>
    /// The text is dropped here, while KoreaSdk passes it on.
    /// </summary>
    public override void ShowUserCenter(string text) => _activity.CallActivity("showUserCenter");

    public override void BIEnterGame(string[] fields) => _activity.CallActivity("biEnterGame", fields);

    public override void BICreateRole(string[] fields) => _activity.CallActivity("biCreateRole", fields);

    public override void GetOtherProperty() => _activity.CallActivity("getOtherProperty");

    public override void Share(string[] fields) => _activity.CallActivity("share", fields);

    public override void StartWsqService() => _activity.CallActivity("startWsqService");

    public override void StartCustomerService(string[] fields) => _activity.CallActivity("startCustomerService", fields);

    /// <summary>
    /// The arguments swap places and the level travels as text: ("a", 5) arrives as ("5", "a").
    /// </summary>
    public override void PlatformcanShowFAQ(string text, int level)
        => AndroidPlayer.CurrentActivity.Call("isSupportQuestionnaire", level.ToString(), text);

    /// <summary>
    /// Unlike the other calls this one needs its answer at once, as the returned address is opened
    /// in the browser.
    /// </summary>
    public override void OpenQuestionnaireUrl(string text, int number, string text2, string text3, string text4)
        => Browser.Open(AndroidPlayer.CurrentActivity.Ask<string>("GetQuestionnaireUrl", text, number, text2, text3, text4));

    /// <summary>
    /// The event name is itself the name of the activity's method, so it must match one there.
    /// </summary>
    public override void biStatistics(string eventName, string[] fields) => _activity.CallActivity(eventName, fields);
}
