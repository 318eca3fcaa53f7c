namespace Client.Sdk;

/// <summary>The SDK of a distribution channel. Calls only start things; outcomes come back through the callback receivers.</summary>
/// <remarks>Lists of text are fields in the channel's own layout.</remarks>
public interface IRQSDK
{
    void Init();

    void InitSDK();

    void Login();

    void Logout();

    void SwitchAccount();

    void Paiy(string[] orderFields);

    void ShowFloatView();

    void RemoveFloatView();

    bool IsSupportLogout();

    void SubmitGameData(string[] roleData);

    bool IsSupportUserCenter();

    void ShowUserCenter(string text);

    void BIEnterGame(string[] fields);

    void BICreateRole(string[] fields);

    void GetOtherProperty();

    void Share(string[] fields);

    void StartWsqService();

    void StartCustomerService(string[] fields);

    void GoStoreCommit();

    void FAQRoleLevel();

    void PlatformcanShowFAQ(string text, int level);

    void OpenQuestionnaireUrl(string text, int number, string text2, string text3, string text4);

    void biStatistics(string eventName, string[] fields);

    bool isZephwynInstalled();

    /// <returns>Whether the channel took over the game's exit.</returns>
    bool Exit();

    void ShowSDKTip(string text);

    void CheckPromoPurchase(string text);

    void ConsumePromoPurchase(string text);

    void OpenWebPage(string url);

    void GetMessageReadState();

    void RoleLogin(string text);

    void RoleLogout();

    void OpenCafeHome(string text);

    string SDKChannel();

    void AgreementView();
}
