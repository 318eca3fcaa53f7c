/*
 * Hands the game's channel calls on to U8SdkBridge.Instance, after turning the scripts' text
 * arrays into records; what the SDK reports comes back through U8SDKCallback.
 */
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Aggregator;

/// <summary>Channel 6: an aggregator that reaches many channels.</summary>
[Channel<U8SDKCallback>(SdkProxyChannel.U8)]
public sealed class U8Sdk : IRQSDK
{
    public override void Init() => U8SdkBridge.Instance.Init();

    public override void Login() => U8SdkBridge.Instance.Login();

    public override void Logout() => U8SdkBridge.Instance.Logout();

    public override void Paiy(string[] orderFields)
    {
        Log.Info($"U8sdk Pay length:{orderFields.Length}");
        // The array follows the order of SdkRecord's 14 members, so moving one there changes which
        // text it gets.
        U8SdkBridge.Instance.Pay(SdkReport.Arrange<SdkRecord>(orderFields));
    }

    public override void SubmitGameData(string[] roleData)
    {
        Log.Info($"U8sdk SubmitGameData length:{roleData.Length}");
        U8SdkBridge.Instance.SubmitGameData(SdkReport.Arrange<SdkUserInfo>(roleData));
    }

    public override bool IsSupportLogout() => U8SdkBridge.Instance.IsSupportLogout();

    public override bool IsSupportUserCenter() => U8SdkBridge.Instance.IsSupportAccountCenter();

    /// <summary>
    /// The text goes unused, as the account centre takes none.
    /// </summary>
    public override void ShowUserCenter(string text) => U8SdkBridge.Instance.ShowAccountCenter();

    public override bool Exit() => U8SdkBridge.Instance.ExitSdk();
}
