using Client.Settings;
using Engine;

namespace Client.Sdk;

/// <summary>Asks the application around the game about the device and the distribution channel.</summary>
/// <remarks>A desktop has no such application: these are the answers of the plain edition.</remarks>
public static class SystemInfoBridge
{
    private const string PlatformFile = "config/platform.xml";

    /// <summary>Whether the display has a cut-out, which panels keep clear of.</summary>
    public static bool HASNOTCH { get; set; }

    /// <summary>Pixels.</summary>
    public static int NOTCH_HEIGHT { get; set; } = 80;

    /// <summary>Would read the display's cut-out into the two values above; desktop displays have none, so they stay.</summary>
    public static void GetNotchInfo() { }

    public static string GetChannelId() => "25";

    public static int GetSubChannelId() => 0;

    /// <summary>The name of the platform that this installation belongs to, such as "android" or "id_25_3".</summary>
    public static string GetPlatformId()
    {
        if (ClientHost.Instance.IsOffline)
        {
            string? value = StreamingAssetHelper.ReadAttribute(PlatformFile, "value");
            return value is null or "default" ? "android" : value;
        }
        string id = "id_" + GetChannelId();
        if (GetSubChannelId() is > 0 and int subChannel)
            id = $"{id}_{subChannel}";
        Log.Warning("GetChannelId =" + id);
        return id;
    }
}
