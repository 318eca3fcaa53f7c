/*
 * Supplies the Zeph method names to MessengerSdk, whose Init passes the app id on.
 */
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 3.</summary>
[Channel<ZephSDKCallback>(SdkProxyChannel.Zephwyn)]
public sealed class ZephSdk() : MessengerSdk("Login", "Logout", "InitZeph", "isZephAppInstalled")
{
    /// <summary>
    /// Read when Init runs, so zephAppId must be set by then.
    /// </summary>
    protected override string AppId => ClientHost.Instance.zephAppId;
}
