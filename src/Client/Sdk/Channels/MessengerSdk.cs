using Client.Sdk.Android;

namespace Client.Sdk.Channels;

/// <summary>A store whose players log in through the app of a messenger.</summary>
public abstract class MessengerSdk(string loginMethod, string logoutMethod, string initMethod, string isInstalledMethod)
    : FullSdk(loginMethod, logoutMethod)
{
    /// <summary>How the messenger knows this game.</summary>
    protected abstract string AppId { get; }

    public override void Init()
    {
        if (AndroidPlayer.IsPresent)
            AndroidPlayer.CurrentActivity.Call(initMethod, AppId);
    }

    public override bool isZephwynInstalled() => AndroidPlayer.IsPresent && AndroidPlayer.CurrentActivity.Ask<bool>(isInstalledMethod);
}
