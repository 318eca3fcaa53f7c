namespace Client.Sdk.Analytics;

/// <summary>Stands for the service that notes by itself when players begin and end. This program sends nothing: it says so in the log.</summary>
internal static class EventTracker
{
    public static void Start() => Log.Info("[simulated] the game's beginnings and ends are counted");
}
