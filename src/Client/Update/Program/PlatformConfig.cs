using System.Xml.Linq;
using Client.Sdk;
using Client.Settings;

namespace Client.Update.Program;

/// <summary>What the publisher has set for the platform that this installation belongs to.</summary>
public sealed class PlatformConfig : WorldSystem
{
    private const string PlatformFile = "config/platform.xml";
    private const string ConfigFile = "config/all_platform_config.xml";

    private XElement? _downloaded;
    private XElement? _platformNode;
    private string? _specialRegion;

    private static PlatformConfig Running => World.Current.System<PlatformConfig>();

    public static string GetPlatformId() => SystemInfoBridge.GetPlatformId();

    /// <summary>A part of the platform's configuration by its tag; none when it isn't set.</summary>
    public static XElement? GetConfig(string tag) => GetPlatformNode()?.Element(tag);

    /// <summary>Where and how resources are updated; none when it isn't set.</summary>
    public static XElement? GetResourceUpdateNode() => GetConfig("resource_update");

    /// <summary>The name of the special region that the platform belongs to; empty for none.</summary>
    public static string GetSpecialRegion() => Running._specialRegion ??= StreamingAssetHelper.ReadAttribute(PlatformFile, "special_region") ?? "";

    /// <summary>Whether the publisher's configuration has come in this run.</summary>
    internal static bool IsDownloaded => Running._downloaded is not null;

    /// <summary>Has everything read anew: another configuration is on its way.</summary>
    internal static void Forget() => (Running._downloaded, Running._platformNode, Running._specialRegion) = (null, null, null);

    /// <summary>Takes the configuration of all platforms as the publisher's server has sent it.</summary>
    internal static void Take(XElement downloaded) => (Running._downloaded, Running._platformNode) = (downloaded, null);

    /// <summary>The platform's configuration; none when there is none, or while the player goes on without waiting for it.</summary>
    public static XElement? GetPlatformNode()
    {
        if (Running._platformNode is not null)
            return Running._platformNode;
        ClientHost host = ClientHost.Instance;
        XElement? all = host.IsOffline || host.NoResourceUpdate ? StreamingAssetHelper.ReadXml(ConfigFile) : Running._downloaded;
        return Running._platformNode = all?.Element(GetPlatformId());
    }
}
