using System.Collections;
using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Client.Net.Session;
using Client.Update.Panels;
using Engine;
using Engine.Web;
using HLVEngine.Patcher;

namespace Client.Update.Program;

/// <remarks>Compares the installed program with the newest one.</remarks>
public static partial class GameUpdater
{
    /// <summary>Seconds after which the version files of the preview are asked for again.</summary>
    private const float PreviewTimeout = 10f;

    /// <summary>Offers a newer program, or insists on it, and finds out whether the servers rest.</summary>
    /// <param name="panel">Shows the versions.</param>
    /// <param name="outcome">Whether the program was left as it is.</param>
    /// <param name="maintenance">Gets the servers' state.</param>
    public static IEnumerator CheckForUpdate(UIPanelUpdate panel, UpdateRecordA<UpdateOutcome> outcome, UpdateRecordA<MaintenanceInfo> maintenance)
    {
        (outcome.value, maintenance.value) = (UpdateOutcome.Unset, default);
        ClearPanel(panel);
        panel.sub_programTextGroup.SetActive(true);
        UpdaterRecord local = GetProgramCurrentVersionInfo();
        panel.sub_programLocalVersion.Text = local.name;
        Log.Info($"local version: {local.value}");
        panel.sub_statusText.Text = UpdateFlow.Instance.GetText("checking for update");

        string? text = DirClient.Instance.HasReply() ? DirClient.Instance.GetDirVersion() : null;
        if (text is null)
        {
            Pair<bool, string> answer = new();
            yield return FetchVersionFile(answer);
            if (UpdateFlow.Instance.IsGivenUp)
                yield break;
            text = answer.second!;
        }
        VersionFile? file = null;
        try
        {
            file = VersionFile.Parse(text, PlatformConfig.GetSpecialRegion());
        }
        catch (Exception error) when (error is XmlException or InvalidDataException)
        {
            Log.Warning($"version.xml has format error: {error.Message}");
        }
        if (file is null)
        {
            yield return UpdateFlow.Instance.StopAt("update server has error");
            yield break;
        }
        Note(file);
        maintenance.value = file.Maintenance;
        if (file.IsPreview)
        {
            SetPreviewSwitch(true);
            yield return RequestPreviewFiles(_previewResourceAddress);
            if (UpdateFlow.Instance.IsGivenUp)
                yield break;
        }
        if (_isEvaluation && !_isEvaluationUpdate)
        {
            outcome.value = UpdateOutcome.Bypass;
            yield break;
        }
        ProgramVersionInfo newest = file.Newest;
        UpdateFlow.Instance.SetMinResourceVersion(PatchVersion.Parse(newest.minimum_resource_version));
        panel.sub_programNewestVersion.Text = newest.name;
        if (local.value >= newest.value)
        {
            InstallerDownloader.Instance.ClearTempDir(GetLauncherTempDir());
            yield break;
        }
        InstallerDownloader.Instance.ClearTempDirExceptForPackFile(newest.value, GetLauncherTempDir());
        Log.Info($"has new version: {newest.value}");
        yield return OfferUpdate(newest, canPlayOn: local.value >= newest.compatible_version, panel, outcome);
    }

    /// <summary>Takes over what a version file says of this installation.</summary>
    internal static void Note(VersionFile file)
    {
        _previewVersion = file.PreviewVersion;
        _normalVersionInfo = file.Normal;
        _isEvaluation = file.IsEvaluation;
        _isEvaluationUpdate |= file.IsEvaluationUpdate;
        _previewResourceAddress = file.PreviewResourceAddress;
    }

    private static IEnumerator FetchVersionFile(Pair<bool, string> answer)
    {
        while (true)
        {
            yield return GetProgramVersion(answer);
            if (answer.first)
                yield break;
            UpdateMessageBoxRecord choice = new();
            string text = UpdateFlow.Instance.GetText("failed to check for update. click confirm to retry");
            yield return UpdateMessageBox.Pop(text, MsgBoxType.OKCancel, choice);
            if (choice.value != MsgBoxResult.Cancel)
                continue;
            UpdateFlow.Instance.IsGivenUp = true;
            yield break;
        }
    }

    private static IEnumerator RequestPreviewFiles(string address)
    {
        DirClient.Instance.ClearReply();
        using ServerWait wait = new();
        while (true)
        {
            DirClient.RequestVersionFile(address);
            float end = Clock.RealTime + PreviewTimeout;
            while (!DirClient.Instance.HasReply() && Clock.RealTime <= end)
            {
                if (!wait.GoesOn())
                    yield break;
                yield return null;
            }
            if (DirClient.Instance.HasReply())
                yield break;
            Log.Warning("RequestHttpVersion get dir info time out");
        }
    }

    /// <param name="newest">The version to offer.</param>
    /// <param name="canPlayOn">Whether the servers still know the installed version.</param>
    /// <param name="panel">Shows the progress.</param>
    /// <param name="outcome">See <see cref="CheckForUpdate"/>.</param>
    private static IEnumerator OfferUpdate(ProgramVersionInfo newest, bool canPlayOn, UIPanelUpdate panel, UpdateRecordA<UpdateOutcome> outcome)
    {
        UpdateFlow flow = UpdateFlow.Instance;
        string title = flow.GetText("newest version is {0}").Replace("{0}", newest.name, StringComparison.Ordinal);
        UpdateRecordA<bool> wantsIt = new();
        while (true)
        {
            yield return UpdateChoosePanel.AskUpdate(title, newest.content, wantsIt);
            if (wantsIt.value || canPlayOn)
                break;
            yield return UpdateMessageBox.Pop(flow.GetText("must update"), MsgBoxType.OK);
        }
        if (!wantsIt.value)
        {
            outcome.value = UpdateOutcome.Proceed;
            yield break;
        }
        yield return UpdateProgram(newest, panel, outcome);
        if (outcome.value != UpdateOutcome.Failed)
            yield break;
        Log.Warning("UpdateCoroutine failed");
        string reason = ReasonOfFailure(newest);
        if (canPlayOn)
            yield return flow.StopAt(reason);
        else
            yield return UpdateFlow.EndWith(reason);
    }

    /// <remarks>Where no browser can be opened, the player can go to the page by other ways.</remarks>
    private static string ReasonOfFailure(ProgramVersionInfo version)
        => version.update_method == "open_url" && WebAddress.TryParse(version.update_url, out Uri? page)
            ? UpdateFlow.Instance.GetText("no browser, update at {0}").Replace("{0}", page.AbsoluteUri, StringComparison.Ordinal)
            : UpdateFlow.Instance.GetText("update failed");
}
