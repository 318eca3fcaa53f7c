using System.Xml;
using System.Xml.Linq;
using Client.App;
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

    /// <summary>The name of the platform, such as "android" or "id_25_3".</summary>
    public static string GetPlatformId()
    {
        if (EntryPoint.Instance.IsOffline)
        {
            string? value = StreamingAssetHelper.ReadAttribute(PlatformFile, "value");
            return value is null or "default" ? "android" : value;
        }
        string id = "id_" + SystemInfoBridge.GetChannelId();
        if (SystemInfoBridge.GetSubChannelId() is > 0 and int subChannel)
            id = $"{id}_{subChannel}";
        Log.Warning("GetChannelId =" + id);
        return id;
    }

    /// <summary>A part of the platform's configuration by its tag; none when it isn't set.</summary>
    public static XElement? GetConfig(string tag) => GetPlatformNode()?.Element(tag);

    /// <summary>The name of the special region that the platform belongs to; empty for none.</summary>
    public static string GetSpecialRegion() => _specialRegion ??= StreamingAssetHelper.ReadAttribute(PlatformFile, "special_region") ?? "";

    /// <summary>The platform's configuration, read at its first use; none when there is none (logged).</summary>
    public static XElement? GetPlatformNode()
    {
        if (_platformNode is not null)
            return _platformNode;
        EntryPoint entry = EntryPoint.Instance;
        bool isShipped = entry.IsOffline || entry.NoResourceUpdate;
        try
        {
            string text = isShipped
                ? StreamingAssetHelper.ReadFileText(ConfigFile)
                : File.ReadAllText(entry.platform_config_path_by_web);
            return _platformNode = SafeXml.Parse(text).Element(GetPlatformId());
        }
        catch (Exception error) when (error is XmlException or IOException or ArgumentException)
        {
            string file = isShipped ? StreamingAssetHelper.MakePath(ConfigFile) : entry.platform_config_path_by_web;
            Log.Warning($"the platform configuration {file} can't be read, playing without: {error.Message}");
            return null;
        }
    }
}
