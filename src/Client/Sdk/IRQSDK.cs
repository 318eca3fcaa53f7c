/*
 * Defines the operations that SDKProxy forwards to a channel's SDK. They fall into three groups:
 * abstract ones that a channel must supply, virtual ones that do nothing or give a neutral answer,
 * and virtual ones that throw until overridden. ChannelSdk finds the subclasses by their channel
 * marks and creates them without arguments, so a new one needs both a mark and a parameterless
 * constructor.
 */
using System.Runtime.CompilerServices;

namespace Client.Sdk;

/// <summary>The SDK of a distribution channel. Calls only start things; outcomes come back through the callback receivers.</summary>
/// <remarks>Lists of text are fields in the channel's own layout. What an SDK doesn't have does nothing here.</remarks>
public abstract class IRQSDK
{
    /// <summary>
    /// ChannelSdk.Start calls this right after it gets the SDK, before it creates any receivers of
    /// its own.
    /// </summary>
    public virtual void Init() { }

    /// <summary>
    /// Separate from Init: ChannelSdk.Start doesn't call it, but SDKProxy.InitSDK does.
    /// </summary>
    public virtual void InitSDK() { }

    public abstract void Login();

    public abstract void Logout();

    public virtual void SwitchAccount() { }

    public abstract void Paiy(string[] orderFields);

    public virtual void ShowFloatView() { }

    public virtual void RemoveFloatView() { }

    /// <summary>
    /// False can also mean "not known yet", as FullSdk returns it while the SDK's answer is still
    /// to come.
    /// </summary>
    public virtual bool IsSupportLogout() => false;

    public abstract void SubmitGameData(string[] roleData);

    public virtual bool IsSupportUserCenter() => false;

    public virtual void ShowUserCenter(string text) { }

    public virtual void BIEnterGame(string[] fields) { }

    public virtual void BICreateRole(string[] fields) { }

    public virtual void GetOtherProperty() { }

    public virtual void Share(string[] fields) { }

    public virtual void StartWsqService() { }

    public virtual void StartCustomerService(string[] fields) { }

    public virtual void GoStoreCommit() { }

    public virtual void FAQRoleLevel() { }

    public virtual void PlatformcanShowFAQ(string text, int level) { }

    public virtual void OpenQuestionnaireUrl(string text, int number, string text2, string text3, string text4) { }

    public virtual void biStatistics(string eventName, string[] fields) { }

    public virtual bool isZephwynInstalled() => false;

    /// <returns>Whether the channel took over the game's exit.</returns>
    public virtual bool Exit() => false;

    /// <summary>
    /// From here to OpenCafeHome the defaults throw, so a channel that should ignore such a call
    /// needs an empty override, as StoreSdk has for this one.
    /// </summary>
    public virtual void ShowSDKTip(string text) => throw NotOffered();

    public virtual void CheckPromoPurchase(string text) => throw NotOffered();

    public virtual void ConsumePromoPurchase(string text) => throw NotOffered();

    public virtual void OpenWebPage(string url) => throw NotOffered();

    public virtual void GetMessageReadState() => throw NotOffered();

    public virtual void RoleLogin(string text) => throw NotOffered();

    public virtual void RoleLogout() => throw NotOffered();

    public virtual void OpenCafeHome(string text) => throw NotOffered();

    public virtual string SDKChannel() => "";

    public virtual void AgreementView() { }

    /// <summary>
    /// The compiler fills in the calling member's name, and GetType gives the concrete class:
    /// RoleLogin on a VistorSdk yields "VistorSdk doesn't offer RoleLogin".
    /// </summary>
    private NotSupportedException NotOffered([CallerMemberName] string operation = "") => new($"{GetType().Name} doesn't offer {operation}");
}
