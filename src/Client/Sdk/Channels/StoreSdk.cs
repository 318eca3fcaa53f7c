using Client.Sdk.Android;

namespace Client.Sdk.Channels;

/// <summary>A store whose SDK knows players, payments and roles, and takes the first field of a list alone.</summary>
/// <param name="payMethod">Some stores spell it "paiy".</param>
/// <param name="initCallback">Sets up the receiver of the channel's answers.</param>
public abstract class StoreSdk(string payMethod, Func<object?> initCallback) : IRQSDK
{
    protected IJavaObject Activity { get; } = AndroidPlayer.CurrentActivity;

    public override void Init() => initCallback();

    public override void Login() => Activity.CallActivity("login");

    public override void Logout() => Activity.CallActivity("logout");

    public override void Paiy(string[] orderFields) => Activity.CallActivity(payMethod, First(orderFields));

    public override void SubmitGameData(string[] roleData) => Activity.CallActivity("submitExtraData", First(roleData));

    public override bool Exit()
    {
        Activity.CallActivity("exit");
        return true;
    }

    public override void ShowSDKTip(string text) { }

    protected static string First(string[] fields)
        => fields.Length > 0 ? fields[0] : throw new ArgumentException("a channel's SDK needs at least one field", nameof(fields));
}
