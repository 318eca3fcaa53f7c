using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 3.</summary>
public sealed class ZephSdk() : MessengerSdk("Login", "Logout", "InitZeph", "isZephAppInstalled")
{
    protected override string AppId => ClientHost.Instance.zephAppId;
}
