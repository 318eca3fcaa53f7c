namespace Client.Sdk.Analytics;

/// <summary>Stands for the service that finds out which advertisement brought a player. This program sends nothing: it says so in the log.</summary>
internal static class InstallTracker
{
    /// <param name="appKey">How the service knows this game: 32 hexadecimal digits.</param>
    /// <param name="channel">The channel that the game came from.</param>
    public static void Start(string appKey, string channel)
        => Log.Info($"[simulated] installations of channel {channel} are counted{(appKey.Length == 0 ? ", but for no game: there is no app key" : "")}");

    public static void NoteLogin(string userId) => Log.Info($"[simulated] counted the login of {userId}");

    public static void NoteRegistration(string userId) => Log.Info($"[simulated] counted the registration of {userId}");
}
