namespace Client.Sdk.Analytics;

/// <summary>Stands for the service that collects crash reports. This program sends none: it says so in the log.</summary>
internal static class Fraylo
{
    public static void Start() => Log.Info("[simulated] errors of the program are reported");

    public static void SetUserId(string id) => Log.Info($"[simulated] crash reports belong to {id}");
}
