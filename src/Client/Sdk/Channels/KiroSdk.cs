/*
 * Supplies the Kiro method names to MessengerSdk, whose Init passes the app id on.
 */
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 4.</summary>
[Channel<KiroSDKCallback>(SdkProxyChannel.Kiro)]
public sealed class KiroSdk() : MessengerSdk("KiroLogin", "KiroLogout", "InitKiro", "isKiroAppInstalled")
{
    /// <summary>
    /// Read when Init runs, so kiroAppId must be set by then.
    /// </summary>
    protected override string AppId => ClientHost.Instance.kiroAppId;
}
