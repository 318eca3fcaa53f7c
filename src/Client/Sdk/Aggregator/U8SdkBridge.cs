using System.Runtime.CompilerServices;

namespace Client.Sdk.Aggregator;

/// <summary>The aggregator's SDK on one platform, which stands for those of many channels.</summary>
public abstract class U8SdkBridge
{
    private static readonly PerWorld<U8SdkBridge> Bridge = new(static () => new U8SdkBridgeAndroid());

    /// <summary>The only one of the run.</summary>
    public static U8SdkBridge Instance => Bridge.Value;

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

    private static NotSupportedException Missing([CallerMemberName] string operation = "")
        => new($"the aggregator's SDK has no {operation} on this platform");
}
