using Client.Settings;

namespace Client.Sdk;

/// <summary>The scripts' way to the SDK of the channel that this edition was made for.</summary>
/// <remarks>Calls go to the current implementation; without one they do nothing and give neutral answers.</remarks>
[ForScripts]
public static class SDKProxy
{
    private static State Running => World.Current.System<State>();

    /// <summary>The implementation of this edition's channel, made at its first use; none when the channel has none.</summary>
    public static IRQSDK? GetSdkInterface()
        => Running.Current ??= ChannelSdk.Make(ClientHost.Instance.proxySDK);

    /// <summary>Forgets the implementation; the next use makes a new one.</summary>
    public static void ResetInterface() => Running.Current = null;

    public static void Init() => Running.Current?.Init();

    public static void InitSDK() => Running.Current?.InitSDK();

    public static void Login() => Running.Current?.Login();

    public static void Logout() => Running.Current?.Logout();

    public static void SwitchAccount() => Running.Current?.SwitchAccount();

    public static void Pay(string[] orderFields) => Running.Current?.Paiy(orderFields);

    public static void ShowFloatView() => Running.Current?.ShowFloatView();

    public static void RemoveFloatView() => Running.Current?.RemoveFloatView();

    public static bool IsSupportLogout() => Running.Current?.IsSupportLogout() ?? false;

    public static void SubmitGameData(string[] roleData) => Running.Current?.SubmitGameData(roleData);

    public static bool IsSupportUserCenter() => Running.Current?.IsSupportUserCenter() ?? false;

    public static void ShowUserCenter(string text) => Running.Current?.ShowUserCenter(text);

    public static void BIEnterGame(string[] fields) => Running.Current?.BIEnterGame(fields);

    public static void BICreateRole(string[] fields) => Running.Current?.BICreateRole(fields);

    public static void GetOtherProperty() => Running.Current?.GetOtherProperty();

    public static void Share(string[] fields) => Running.Current?.Share(fields);

    public static void StartWsqService() => Running.Current?.StartWsqService();

    public static void StartCustomerService(string[] fields) => Running.Current?.StartCustomerService(fields);

    public static void GoStoreCommit() => Running.Current?.GoStoreCommit();

    public static void FAQRoleLevel() => Running.Current?.FAQRoleLevel();

    public static void PlatformcanShowFAQ(string text, int level) => Running.Current?.PlatformcanShowFAQ(text, level);

    public static void OpenQuestionnaireUrl(string text, int number, string text2, string text3, string text4)
        => Running.Current?.OpenQuestionnaireUrl(text, number, text2, text3, text4);

    public static void biStatistics(string eventName, string[] fields) => Running.Current?.biStatistics(eventName, fields);

    public static bool isZephwynInstalled() => Running.Current?.isZephwynInstalled() ?? false;

    public static bool Exit() => Running.Current?.Exit() ?? false;

    public static void ShowSDKTip(string text) => Running.Current?.ShowSDKTip(text);

    public static void CheckPromoPurchase(string text) => Running.Current?.CheckPromoPurchase(text);

    public static void ConsumePromoPurchase(string text) => Running.Current?.ConsumePromoPurchase(text);

    public static void OpenWebPage(string url) => Running.Current?.OpenWebPage(url);

    public static void GetMessageReadState() => Running.Current?.GetMessageReadState();

    public static void RoleLogin(string text) => Running.Current?.RoleLogin(text);

    public static void RoleLogout() => Running.Current?.RoleLogout();

    public static void OpenCafeHome(string text) => Running.Current?.OpenCafeHome(text);

    public static string SDKChannel() => Running.Current?.SDKChannel() ?? "";

    public static void AgreementView() => Running.Current?.AgreementView();

    private sealed class State : WorldSystem
    {
        public IRQSDK? Current;
    }
}
