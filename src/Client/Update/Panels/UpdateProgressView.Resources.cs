using System.Collections;
using System.Text;
using System.Xml.Linq;
using Client.Core;
using Client.Net.Session;
using Client.Settings;
using Client.UI.Texts;
using Client.Update.Packs;
using Client.Update.Program;
using Client.Update.Resources;
using Engine.Assets;
using HLVEngine.Patcher;

namespace Client.Update.Panels;

/// <remarks>Shows the patcher at work.</remarks>
public static partial class UpdateProgressView
{
    private const string PatcherTexts = "patcher/stringtable.txt";
    private const char ByteOrderMark = '\uFEFF';

    /// <summary>Frames for which the patcher must have rested before it counts as done: its last words arrive a little later.</summary>
    private const int QuietFrames = 2;

    /// <summary>Seconds over which a download's speed is measured.</summary>
    private const float SpeedInterval = 1f;

    /// <summary>Bytes that come within the time of a <see cref="ServerWait"/> from a server that answers.</summary>
    private const long SignOfLife = 4096;

    /// <summary>Brings the resources up to date.</summary>
    /// <param name="panel">Shows versions and progress.</param>
    /// <param name="skipsAutoUpdate">Only has the patcher find out what is installed.</param>
    /// <param name="isDone">Gets whether all went well.</param>
    /// <exception cref="InvalidDataException">The platform configuration doesn't say how.</exception>
    public static IEnumerator RunResourceUpdate(UIPanelUpdate panel, bool skipsAutoUpdate, StepResult<bool> isDone)
    {
        GameDataInstaller installer = GameDataInstaller.Instance;
        PatcherInitRecord record = DescribeUpdate();
        Log.Warning($"previewSwitch = {record.previewSwitch}url ={record.url}");
        installer.Init(record, ClientHost.GetResBaseRelativePath());

        panel.sub_programTextGroup.SetActive(false);
        panel.sub_resourceTextGroup.SetActive(true);
        panel.sub_resourceLocalVersion.Text = panel.sub_resourceNewestVersion.Text = panel.sub_progressText.Text = "";
        panel.sub_progress.Value = 0.05f;
        panel.sub_statusText.Text = "5%";
        panel.GameObject.SetActive(true);
        do
        {
            Log.Info("Start update stages");
            ExpansionPackManager.Instance.Touch();
            ExpansionPackManager.Instance.SetPackUrlRoot(record.url);
            ExpansionPackManager.Instance.RefreshGetExpansionPackInfoList();
            yield return WatchPatcher(panel, () => installer.StartInitResource(), isDone);
            if (installer.GetResult() == PatcherResult.OK && !skipsAutoUpdate)
                yield return WatchPatcher(panel, () => installer.StartAutoUpdate(), isDone);
        }
        while (installer.GetResult() == PatcherResult.Restart);
        Log.Warning($"patcher.getErrorCode ={installer.GetResult()}");
    }

    /// <summary>Starts one of the patcher's operations and shows how far it is until it ends.</summary>
    /// <remarks>When it fails, the player may go on with what is installed, if the servers still know that.</remarks>
    public static IEnumerator WatchPatcher(UIPanelUpdate panel, Action start, StepResult<bool> isDone)
    {
        GameDataInstaller installer = GameDataInstaller.Instance;
        UpdateFlow flow = UpdateFlow.Instance;
        isDone.value = false;
        start();
        yield return null;
        DownloadSpeed speed = new();
        bool canPlayOn = flow.CanPlayInstalled();
        using ServerWait wait = new(canPlayOn);
        long heard = 0;
        for (int quiet = QuietFrames; quiet > 0;)
        {
            if (!installer.IsRunning())
                quiet--;
            UpdateStage stage = installer.GetUpdateStage();
            bool isDownloading = stage == UpdateStage.Download && !installer.IsAsking();
            long received = ShowPatcher(panel, installer, speed);
            panel.OfferLater((isDownloading || stage == UpdateStage.Wait) && canPlayOn);
            if (!isDownloading || received >= heard + SignOfLife)
            {
                heard = received;
                wait.Restart();
            }
            if (!wait.GoesOn() || panel.IsPutOff)
            {
                installer.Cancel();
                isDone.value = true;
                yield break; // the patcher may still wait for the server, but installs nothing
            }
            yield return null;
        }
        string status = "Status: " + installer.GetStatusText();
        isDone.value = installer.GetResult() is PatcherResult.OK or PatcherResult.Cancel or PatcherResult.Restart;
        if (isDone.value)
        {
            Log.Info(status);
            yield break;
        }
        Log.Warning($"{installer.GetResult()}\n{status}\nError message: {installer.GetErrorText()}");
        yield return flow.StopAt(installer.IsDiskFull() ? "no disk space" : "update failed", flow.CanPlayInstalled());
    }

    /// <returns>Bytes that are downloaded.</returns>
    private static long ShowPatcher(UIPanelUpdate panel, GameDataInstaller installer, DownloadSpeed speed)
    {
        panel.sub_resourceLocalVersion.Text = installer.GetLocalVersion().ToString();
        panel.sub_resourceNewestVersion.Text = installer.GetServerVersion().ToString();
        double progress = installer.GetTotalProgress();
        panel.sub_progress.Value = (float)progress;
        panel.sub_statusText.Text = installer.GetStatusText();
        long total = installer.GetUpdateTotalSize(), done = (long)(total * progress);
        panel.sub_progressText.Text = total > 0 && installer.GetUpdateStage() == UpdateStage.Download
            ? $"{FormatSize(done)}/{FormatSize(total)}   {speed.Measure(done)}"
            : "";
        return done;
    }

    /// <summary>This installation, and what the publisher has set for updates of its resources.</summary>
    private static PatcherInitRecord DescribeUpdate()
    {
        XElement update = PlatformConfig.GetResourceUpdateNode()
            ?? throw new InvalidDataException("the platform configuration has no \"resource_update\"");
        string texts = BuiltInResources.ReadFile(PatcherTexts) is { } file ? Encoding.UTF8.GetString(file.Span) : "";
        bool isPreview = GameUpdater.GetPreviewSwitch();
        return GameDataInstaller.DescribeInstallation() with
        {
            minResourceVersion = UpdateFlow.Instance.GetMinResourceVersion(),
            isOldProgram = UpdateFlow.Instance.DeclinedVersion != 0,
            resBaseCanDowngrade = GameUpdater.CanResBaseDowngrade(),
            stringTable = ByteOrderMark + string.Join('\n', texts.TrimStart(ByteOrderMark).Split('\n').Select(TranslateEntry)),
            packExt = Read("packext"),
            project = Read("project"),
            url = isPreview ? GameUpdater.GetPreviewResourceAddress() : Read("address"),
            importantList = Read("importantlist"),
            packDownloadUrl = update.Text("packdownloadurl") ?? "",
            versionTxt = DirClient.Instance.GetVersionTxt() ?? "",
        };

        string Read(string attribute) => update.Attribute(attribute)?.Value
            ?? throw new InvalidDataException($"\"resource_update\" has no \"{attribute}\" in the platform configuration");
    }

    /// <summary>A line "key=text", in which "\n" stands for a line feed.</summary>
    private static string TranslateEntry(string line)
        => line.Trim().Split('=', 2) is [var key, var text]
            ? $"{key}={Translation.Of(text.Replace("\\n", "\n", StringComparison.Ordinal)).ReplaceLineEndings("\\n")}"
            : line;

    /// <summary>How fast bytes arrive, as a text that changes about once a second.</summary>
    private sealed class DownloadSpeed
    {
        private long _bytes;
        private float _time = Clock.RealTime;
        private string _text = "";

        public string Measure(long bytes)
        {
            float seconds = Clock.RealTime - _time;
            if (seconds > SpeedInterval && bytes > _bytes)
            {
                _text = FormatSize((long)((bytes - _bytes) / seconds)) + "/s";
                (_bytes, _time) = (bytes, Clock.RealTime);
            }
            return _text;
        }
    }
}
