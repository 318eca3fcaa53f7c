using System.Collections;
using Client.Settings;
using HLVEngine.Patcher;

namespace Client.Update.Panels;

/// <summary>Shows how far an update has come.</summary>
public static partial class UpdateProgressView
{
    private const string NoticeTemplate = "ui/prefab/panel_maintenanceinfo";

    private static readonly string[] SizeUnits = ["B", "KB", "MB", "GB"];
    private static readonly PatchVersion UnknownResBase = new(0, 0, 1);

    /// <summary>An amount of data, such as "1.5 MB".</summary>
    public static string FormatSize(long bytes)
    {
        double amount = bytes;
        int unit = 0;
        for (; amount >= 1024 && unit < SizeUnits.Length - 1; unit++)
            amount /= 1024;
        return $"{amount:0.0} {SizeUnits[unit]}";
    }

    /// <summary>Tells the player that the servers rest, if they do; ends when he wants to know whether they are back.</summary>
    public static IEnumerator ShowMaintenance(UIPanelUpdate panel, bool isResting, string reason)
    {
        if (!isResting)
            yield break;
        yield return HealthNotice.WaitForEnd();
        panel.GameObject.SetActive(false);
        GameObject notice = UpdateUiLoaderHolder.GetLoader().LoadDialog(NoticeTemplate)
            ?? throw new InvalidOperationException($"the panel {NoticeTemplate} is missing; maintenance: {reason}");
        UIPanelMaintenanceInfo info = notice.AddComponent<UIPanelMaintenanceInfo>();
        info.reason_text.Text = reason;
        while (!info.TriesAgain)
            yield return null;
        UpdateUiLoaderHolder.GetLoader().Close(notice);
    }

    /// <summary>The version of the resources that were shipped with the program; 0.0.1 when the file doesn't say.</summary>
    public static PatchVersion GetResBaseVersion()
    {
        string file = Path.Combine(ClientHost.GetResBaseRelativePath(), "res_base_version.xml");
        string[] parts = (StreamingAssetHelper.ReadAttribute(file, "value") ?? "").Split('.');
        PatchVersion version = PatchVersion.Parse(string.Join('.', parts.Take(3)));
        return version < new PatchVersion(0, 0, 0) ? UnknownResBase : version;
    }
}
