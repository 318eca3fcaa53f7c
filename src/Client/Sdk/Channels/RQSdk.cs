namespace Client.Sdk.Channels;

/// <summary>Channel 1.</summary>
public sealed class RQSdk() : FullSdk("login", "logout")
{
    public override void OpenCafeHome(string text) { }
}
