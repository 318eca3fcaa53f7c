namespace Client.Sdk;

/// <summary>Asks the application around the game about the device and the distribution channel.</summary>
/// <remarks>A desktop has no such application: these are the answers of the plain edition.</remarks>
public static class SystemInfoBridge
{
    public static string GetChannelId() => "25";

    public static int GetSubChannelId() => 0;
}
