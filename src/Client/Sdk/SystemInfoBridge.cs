namespace Client.Sdk;

/// <summary>Asks the application around the game about the device and the distribution channel.</summary>
/// <remarks>A desktop has no such application: these are the answers of the plain edition.</remarks>
public static class SystemInfoBridge
{
    /// <summary>Whether the display has a cut-out, which panels keep clear of.</summary>
    public static bool HASNOTCH { get; set; }

    /// <summary>Pixels.</summary>
    public static int NOTCH_HEIGHT { get; set; } = 80;

    /// <summary>Would read the display's cut-out into the two values above; desktop displays have none, so they stay.</summary>
    public static void GetNotchInfo() { }

    public static string GetChannelId() => "25";

    public static int GetSubChannelId() => 0;
}
