/*
 * Forwards static calls from the scripts to one IRQSDK held in a shared slot. GetSdkInterface
 * alone fills that slot, through ChannelSdk.Make; the forwarding methods just read it, so before
 * that call, or after ResetInterface, they do nothing. ChannelSdk.Start keeps the needed order:
 * reset, get, then Init on the result. Exceptions from the SDK aren't caught here and reach the
 * caller.
 */
using Client.Settings;

namespace Client.Sdk;

/// <summary>The scripts' way to the SDK of the channel that this edition was made for.</summary>
/// <remarks>Calls go to the current implementation; without one they do nothing and give neutral answers.</remarks>
[ForScripts]
public static class SDKProxy
{
    /// <summary>
    /// Null means either not made yet or no SDK for this channel. The two aren't told apart, so
    /// GetSdkInterface tries again at each call while this is null.
    /// </summary>
    private static readonly PerWorld<IRQSDK?> Sdk = new();

    /// <summary>The implementation of this edition's channel, made at its first use; none when the channel has none.</summary>
    public static IRQSDK? GetSdkInterface()
        => Sdk.Value ??= ChannelSdk.Make(ClientHost.Instance.proxySDK);

    /// <summary>Forgets the implementation; the next use makes a new one.</summary>
    public static void ResetInterface() => Sdk.Value = null;

    /// <summary>
    /// Doesn't create the SDK. After ChannelSdk.Start, which has already called Init on it, this
    /// runs the set-up a second time.
    /// </summary>
    public static void Init() => Sdk.Value?.Init();

    public static void InitSDK() => Sdk.Value?.InitSDK();

    public static void Login() => Sdk.Value?.Login();

    public static void Logout() => Sdk.Value?.Logout();

    public static void SwitchAccount() => Sdk.Value?.SwitchAccount();

    /// <summary>
    /// What arrives depends on the channel: FullSdk passes the whole array, while StoreSdk passes
    /// the first field and throws ArgumentException when there is none.
    /// </summary>
    public static void Pay(string[] orderFields) => Sdk.Value?.Paiy(orderFields);

    public static void ShowFloatView() => Sdk.Value?.ShowFloatView();

    public static void RemoveFloatView() => Sdk.Value?.RemoveFloatView();

    /// <summary>
    /// False covers three cases: no SDK, no support, or a FullSdk whose answer comes later as a
    /// report.
    /// </summary>
    public static bool IsSupportLogout() => Sdk.Value?.IsSupportLogout() ?? false;

    public static void SubmitGameData(string[] roleData) => Sdk.Value?.SubmitGameData(roleData);

    public static bool IsSupportUserCenter() => Sdk.Value?.IsSupportUserCenter() ?? false;

    public static void ShowUserCenter(string text) => Sdk.Value?.ShowUserCenter(text);

    public static void BIEnterGame(string[] fields) => Sdk.Value?.BIEnterGame(fields);

    public static void BICreateRole(string[] fields) => Sdk.Value?.BICreateRole(fields);

    public static void GetOtherProperty() => Sdk.Value?.GetOtherProperty();

    /// <summary>
    /// KoreaSdk sends the first field alone and throws on an empty array; FullSdk sends them all.
    /// </summary>
    public static void Share(string[] fields) => Sdk.Value?.Share(fields);

    public static void StartWsqService() => Sdk.Value?.StartWsqService();

    public static void StartCustomerService(string[] fields) => Sdk.Value?.StartCustomerService(fields);

    public static void GoStoreCommit() => Sdk.Value?.GoStoreCommit();

    public static void FAQRoleLevel() => Sdk.Value?.FAQRoleLevel();

    public static void PlatformcanShowFAQ(string text, int level) => Sdk.Value?.PlatformcanShowFAQ(text, level);

    public static void OpenQuestionnaireUrl(string text, int number, string text2, string text3, string text4)
        => Sdk.Value?.OpenQuestionnaireUrl(text, number, text2, text3, text4);

    public static void biStatistics(string eventName, string[] fields) => Sdk.Value?.biStatistics(eventName, fields);

    /// <summary>
    /// Asks about the messenger of the current channel, not one fixed app: KiroSdk calls
    /// "isKiroAppInstalled" here.
    /// </summary>
    public static bool isZephwynInstalled() => Sdk.Value?.isZephwynInstalled() ?? false;

    /// <summary>
    /// True means the channel handles the exit, as StoreSdk does by default. False, also given
    /// without an SDK, leaves it to the caller.
    /// </summary>
    public static bool Exit() => Sdk.Value?.Exit() ?? false;

    public static void ShowSDKTip(string text) => Sdk.Value?.ShowSDKTip(text);

    /// <summary>
    /// The null check covers a missing SDK, not a missing operation: with RQSdk this throws
    /// NotSupportedException.
    /// </summary>
    public static void CheckPromoPurchase(string text) => Sdk.Value?.CheckPromoPurchase(text);

    public static void ConsumePromoPurchase(string text) => Sdk.Value?.ConsumePromoPurchase(text);

    public static void OpenWebPage(string url) => Sdk.Value?.OpenWebPage(url);

    public static void GetMessageReadState() => Sdk.Value?.GetMessageReadState();

    public static void RoleLogin(string text) => Sdk.Value?.RoleLogin(text);

    public static void RoleLogout() => Sdk.Value?.RoleLogout();

    /// <summary>
    /// Has three outcomes by channel: KoreaSdk opens the page, RQSdk ignores the call, and
    /// VistorSdk throws.
    /// </summary>
    public static void OpenCafeHome(string text) => Sdk.Value?.OpenCafeHome(text);

    /// <summary>
    /// Gives "" both without an SDK and for a channel that doesn't override it, so callers can't
    /// tell these apart.
    /// </summary>
    public static string SDKChannel() => Sdk.Value?.SDKChannel() ?? "";

    public static void AgreementView() => Sdk.Value?.AgreementView();
}
