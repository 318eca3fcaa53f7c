using Client.Sdk;
using Client.Update.Resources;
using Engine.Device;
using Engine.Web;
using HLVEngine.Patcher;

namespace Client.App;

/// <remarks>What the publisher may want to know of the device that a player uses.</remarks>
public sealed partial class EntryPoint
{
    private const string QualitySetting = "settings.quality.level";

    /// <summary>Fills the form; whoever sends it decides where to.</summary>
    public WebForm BuildDeviceReportForm(int logId)
    {
        PatchVersion version = GameDataInstaller.Instance.LoadLocalVersion();
        return new WebForm()
            .AddText("log_id", $"{logId}")
            .AddText("device_id", DeviceInfo.UniqueId)
            .AddText("memory", $"{Math.Ceiling(DeviceInfo.MemorySize / 1024.0)}G")
            .AddText("cpu", DeviceInfo.ProcessorType)
            .AddText("device_brand", SysInfo.getBRAND())
            .AddText("device_type", SysInfo.getMODEL())
            .AddText("time", $"{GameCore.Instance.timeUtil.GetServerGMTTime()}")
            .AddText("channel_id", SystemInfoBridge.GetChannelId())
            .AddText("subchannel_id", $"{SystemInfoBridge.GetSubChannelId()}")
            .AddText("version", $"v {version.major}.{version.minor}.{version.patch}")
            .AddText("game_quality", ReadQuality());
    }

    /// <summary>The quality that the scripts have saved last; "0" when there is none.</summary>
    private string ReadQuality()
    {
        string file = Path.Combine(AssetsPath!, "local.sv");
        string? line = File.Exists(file) ? File.ReadLines(file).LastOrDefault(line => line.Contains(QualitySetting) && line.Contains(':')) : null;
        return line?.Split(':')[1].Trim() ?? "0";
    }
}
