using Client.Settings;

namespace Client.Sdk;

/// <summary>The scripts' way to the SDK of the channel that this edition was made for.</summary>
/// <remarks>Calls go to the current implementation; without one they do nothing and give neutral answers.</remarks>
[ForScripts]
public static class SDKProxy
{
    private static IRQSDK? _current;

    /// <summary>The implementation of this edition's channel, made at its first use; none when the channel has none.</summary>
    public static IRQSDK? GetSdkInterface()
        => _current ??= ChannelSdk.Make(ClientHost.Instance.proxySDK);

    /// <summary>Forgets the implementation; the next use makes a new one.</summary>
    public static void ResetInterface() => _current = null;

    public static void Init() => _current?.Init();

    public static void InitSDK() => _current?.InitSDK();

    public static void Login() => _current?.Login();

    public static void Logout() => _current?.Logout();

    public static void SwitchAccount() => _current?.SwitchAccount();

    public static void Pay(string[] orderFields) => _current?.Paiy(orderFields);

    public static void ShowFloatView() => _current?.ShowFloatView();

    public static void RemoveFloatView() => _current?.RemoveFloatView();

    public static bool IsSupportLogout() => _current?.IsSupportLogout() ?? false;

    public static void SubmitGameData(string[] roleData) => _current?.SubmitGameData(roleData);

    public static bool IsSupportUserCenter() => _current?.IsSupportUserCenter() ?? false;

    public static void ShowUserCenter(string text) => _current?.ShowUserCenter(text);

    public static void BIEnterGame(string[] fields) => _current?.BIEnterGame(fields);

    public static void BICreateRole(string[] fields) => _current?.BICreateRole(fields);

    public static void GetOtherProperty() => _current?.GetOtherProperty();

    public static void Share(string[] fields) => _current?.Share(fields);

    public static void StartWsqService() => _current?.StartWsqService();

    public static void StartCustomerService(string[] fields) => _current?.StartCustomerService(fields);

    public static void GoStoreCommit() => _current?.GoStoreCommit();

    public static void FAQRoleLevel() => _current?.FAQRoleLevel();

    public static void PlatformcanShowFAQ(string text, int level) => _current?.PlatformcanShowFAQ(text, level);

    public static void OpenQuestionnaireUrl(string text, int number, string text2, string text3, string text4)
        => _current?.OpenQuestionnaireUrl(text, number, text2, text3, text4);

    public static void biStatistics(string eventName, string[] fields) => _current?.biStatistics(eventName, fields);

    public static bool isZephwynInstalled() => _current?.isZephwynInstalled() ?? false;

    public static bool Exit() => _current?.Exit() ?? false;

    public static void ShowSDKTip(string text) => _current?.ShowSDKTip(text);

    public static void CheckPromoPurchase(string text) => _current?.CheckPromoPurchase(text);

    public static void ConsumePromoPurchase(string text) => _current?.ConsumePromoPurchase(text);

    public static void OpenWebPage(string url) => _current?.OpenWebPage(url);

    public static void GetMessageReadState() => _current?.GetMessageReadState();

    public static void RoleLogin(string text) => _current?.RoleLogin(text);

    public static void RoleLogout() => _current?.RoleLogout();

    public static void OpenCafeHome(string text) => _current?.OpenCafeHome(text);

    public static string SDKChannel() => _current?.SDKChannel() ?? "";

    public static void AgreementView() => _current?.AgreementView();
}
