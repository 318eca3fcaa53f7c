using System.Runtime.CompilerServices;

namespace Client.Sdk.Aggregator;

/// <summary>The aggregator's SDK on one platform, which stands for those of many channels.</summary>
public abstract class U8SdkBridge
{
    private static U8SdkBridge? _instance;

    /// <summary>The only one of the run.</summary>
    public static U8SdkBridge Instance => _instance ??= new U8SdkBridgeAndroid();

    public void Init() => U8SDKCallback.InitCallback();

    public virtual void Login() => throw Missing();

    /// <returns>Whether the channel lets players log out.</returns>
    public virtual bool Logout() => throw Missing();

    /// <returns>Whether the channel has an account centre.</returns>
    public virtual bool ShowAccountCenter() => throw Missing();

    public virtual void SubmitGameData(SdkUserInfo info) => throw Missing();

    /// <returns>Whether the channel took over the game's exit.</returns>
    public virtual bool ExitSdk() => throw Missing();

    public virtual void Pay(SdkRecord order) => throw Missing();

    public virtual bool IsSupportExit() => throw Missing();

    public virtual bool IsSupportAccountCenter() => throw Missing();

    public virtual bool IsSupportLogout() => throw Missing();

    public virtual void ShowSDKTip(string text) => throw Missing();

    /// <summary>For tests, each with an activity of its own.</summary>
    internal static void Forget() => _instance = null;

    private NotSupportedException Missing([CallerMemberName] string operation = "")
        => new($"the aggregator's SDK has no {operation} on this platform");
}
