using System.Xml.Linq;
using Client.Sdk;
using Client.Settings;

namespace Client.Update.Program;

/// <summary>What the publisher has set for the platform that this installation belongs to.</summary>
public static class PlatformConfig
{
    private const string PlatformFile = "config/platform.xml";
    private const string ConfigFile = "config/all_platform_config.xml";

    private static XElement? _downloaded, _platformNode;
    private static string? _specialRegion;

    public static string GetPlatformId() => SystemInfoBridge.GetPlatformId();

    /// <summary>A part of the platform's configuration by its tag; none when it isn't set.</summary>
    public static XElement? GetConfig(string tag) => GetPlatformNode()?.Element(tag);

    /// <summary>Where and how resources are updated; none when it isn't set.</summary>
    public static XElement? GetResourceUpdateNode() => GetConfig("resource_update");

    /// <summary>The name of the special region that the platform belongs to; empty for none.</summary>
    public static string GetSpecialRegion() => _specialRegion ??= StreamingAssetHelper.ReadAttribute(PlatformFile, "special_region") ?? "";

    /// <summary>Whether the publisher's configuration has come in this run.</summary>
    internal static bool IsDownloaded => _downloaded is not null;

    /// <summary>Has everything read anew: another configuration is on its way.</summary>
    internal static void Forget() => (_downloaded, _platformNode, _specialRegion) = (null, null, null);

    /// <summary>Takes the configuration of all platforms as the publisher's server has sent it.</summary>
    internal static void Take(XElement downloaded) => (_downloaded, _platformNode) = (downloaded, null);

    /// <summary>The platform's configuration; none when there is none, or while the player goes on without waiting for it.</summary>
    public static XElement? GetPlatformNode()
    {
        if (_platformNode is not null)
            return _platformNode;
        ClientHost host = ClientHost.Instance;
        XElement? all = host.IsOffline || host.NoResourceUpdate ? StreamingAssetHelper.ReadXml(ConfigFile) : _downloaded;
        return _platformNode = all?.Element(GetPlatformId());
    }
}
