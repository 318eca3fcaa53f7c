/*
 * Uses FullSdk with plain login names.
 */
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 1.</summary>
[Channel<RQSDKCallback>(SdkProxyChannel.Rquell)]
public sealed class RQSdk() : FullSdk("login", "logout")
{
    /// <summary>
    /// Empty on purpose: the inherited version throws NotSupportedException.
    /// </summary>
    public override void OpenCafeHome(string text) { }
}
