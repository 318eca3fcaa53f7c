using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Client.Sdk;
using Client.Settings;
using Engine;

namespace Client.Update.Program;

/// <summary>What the publisher has set for the platform that this installation belongs to.</summary>
public static class PlatformConfig
{
    private const string PlatformFile = "config/platform.xml";
    private const string ConfigFile = "config/all_platform_config.xml";

    private static XElement? _platformNode;
    private static string? _specialRegion;

    public static string GetPlatformId() => SystemInfoBridge.GetPlatformId();

    /// <summary>A part of the platform's configuration by its tag; none when it isn't set.</summary>
    public static XElement? GetConfig(string tag) => GetPlatformNode()?.Element(tag);

    /// <summary>Where and how resources are updated; none when it isn't set.</summary>
    public static XElement? GetResourceUpdateNode() => GetConfig("resource_update");

    /// <summary>The name of the special region that the platform belongs to; empty for none.</summary>
    public static string GetSpecialRegion() => _specialRegion ??= StreamingAssetHelper.ReadAttribute(PlatformFile, "special_region") ?? "";

    /// <summary>Has everything read anew: another configuration is on its way.</summary>
    internal static void Forget() => (_platformNode, _specialRegion) = (null, null);

    /// <summary>The platform's configuration, read at its first use; none when there is none (logged).</summary>
    public static XElement? GetPlatformNode()
    {
        if (_platformNode is not null)
            return _platformNode;
        ClientHost host = ClientHost.Instance;
        bool isShipped = host.IsOffline || host.NoResourceUpdate;
        if (!isShipped && host.platform_config_path_by_web.Length == 0) // the player didn't want to wait for it
            return null;
        try
        {
            string text = isShipped
                ? StreamingAssetHelper.ReadFileText(ConfigFile)
                : File.ReadAllText(host.platform_config_path_by_web);
            return _platformNode = SafeXml.Parse(text).Element(GetPlatformId());
        }
        catch (Exception error) when (error is XmlException or IOException or ArgumentException)
        {
            string file = isShipped ? StreamingAssetHelper.FindFile(ConfigFile) : host.platform_config_path_by_web;
            Log.Warning($"the platform configuration {file} can't be read, playing without: {error.Message}");
            return null;
        }
    }
}
