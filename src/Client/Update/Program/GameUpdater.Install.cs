using System.Collections;
using Client.Settings;
using Client.Update.Panels;
using Engine.Device;
using Engine.Web;

namespace Client.Update.Program;

/// <remarks>The ways in which a new program comes to the player.</remarks>
public sealed partial class GameUpdater
{
    /// <summary>Frames for which the progress still shows after the installer's end.</summary>
    private const int LastFrames = 2;

    /// <summary>Where installers are kept until they have done their work.</summary>
    public static string GetLauncherTempDir() => Path.Combine(ClientHost.Instance.AssetsPath!, "temp/launcher");

    /// <summary>Brings a new version in the way that it names. Ends only when that hasn't worked: then the installed one is still there.</summary>
    /// <exception cref="InvalidDataException">There is no such way.</exception>
    public static IEnumerator UpdateProgram(ProgramVersionInfo version, UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        (outcome.value, outcome.reason) = (UpdateOutcome.Unset, null);
        yield return version.update_method switch
        {
            "install" => InstallProgram(version, panel, outcome),
            "open_url" => OpenPage(version.update_url, outcome),
            "drs" => ProgramUpdateDRS.UpdateCoroutine(version, panel, outcome),
            "pop_drs" => ProgramUpdateDRS.PopDRSCoroutine(version, panel, outcome),
            "msg" => UpdateFlow.EndWith(version.update_url),
            _ => throw new InvalidDataException("unsupported program_update method: " + version.update_method),
        };
    }

    /// <summary>Downloads an installer and starts it.</summary>
    public static IEnumerator InstallProgram(ProgramVersionInfo version, UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        UpdateFlow flow = UpdateFlow.Instance;
        InstallerDownloader downloader = InstallerDownloader.Instance;
        outcome.value = UpdateOutcome.Unset;
        if (downloader.Launcher is null)
        {
            panel.sub_statusText.Text = flow.GetText("auto update not supported");
            (outcome.value, outcome.reason) = (UpdateOutcome.Failed, "auto update not supported, please update manually");
            yield break;
        }
        yield return null;
        downloader.SetParams(new(
            ClientHost.Instance.AssetsPath!, flow.GetTextTable(), version.value, version.update_url, version.update_md5, GetLauncherTempDir()));
        downloader.Start(static error => MainThread.Post(() => Log.Exception(error)));
        for (int framesLeft = LastFrames; framesLeft > 0;)
        {
            if (!downloader.IsRunning)
                framesLeft--;
            else if (panel.IsPutOff)
                downloader.Cancel();
            double progress = downloader.GetProgress();
            long total = downloader.GetTotalBytes();
            panel.sub_progress.Value = (float)progress;
            panel.sub_statusText.Text = downloader.GetStatusText();
            panel.sub_progressText.Text = total < 1 ? "" : $"{UpdateProgressView.FormatSize((long)(total * progress))}/{UpdateProgressView.FormatSize(total)}";
            yield return null;
        }
        outcome.value = UpdateOutcome.Proceed;
        switch (downloader.GetResult())
        {
            case InstallerResult.NoSpace:
                (outcome.value, outcome.reason) = (UpdateOutcome.Failed, "no disk space");
                break;
            case InstallerResult.Failed:
                outcome.value = UpdateOutcome.Failed;
                break;
            case InstallerResult.Started when DeviceInfo.Platform == PlatformKind.WindowsPlayer:
                ClientHost.ExitGame();
                yield return Wait.Seconds(float.MaxValue); // the installer replaces the game
                break;
            case InstallerResult.Started:
                yield return UpdateFlow.EndWith("waiting for finish install");
                break;
        }
    }

    /// <summary>Has the player fetch a new version from a web page. Ends only when he can't see it.</summary>
    internal static IEnumerator OpenPage(string address, StepResult<UpdateOutcome> outcome)
    {
        if (Browser.Open(address))
            yield return UpdateFlow.EndWith("waiting for finish update");
        outcome.value = UpdateOutcome.Failed;
        outcome.reason = WebAddress.TryParse(address, out Uri? page) // he can go there by other ways
            ? UpdateFlow.Instance.GetText("no browser, update at {0}").Replace("{0}", page.AbsoluteUri, StringComparison.Ordinal)
            : "auto update not supported, please update manually";
    }
}
