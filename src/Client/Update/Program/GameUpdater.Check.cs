using System.Collections;
using System.Xml;
using Client.Core;
using Client.Net.Session;
using Client.Settings;
using Client.Update.Panels;
using HLVEngine.Patcher;

namespace Client.Update.Program;

/// <remarks>Compares the installed program with the newest one.</remarks>
public sealed partial class GameUpdater
{
    /// <summary>Seconds after which the version files of the preview are asked for again.</summary>
    private const float PreviewTimeout = 10f;

    /// <summary>Offers a newer program, or insists on it, and finds out whether the servers rest.</summary>
    /// <param name="panel">Shows the versions.</param>
    /// <param name="outcome">Failed: the player goes on without the server, which has stopped answering.</param>
    /// <param name="maintenance">Gets the servers' state.</param>
    public static IEnumerator CheckForUpdate(UIPanelUpdate panel, StepResult<UpdateOutcome> outcome, StepResult<MaintenanceInfo> maintenance)
    {
        (outcome.value, maintenance.value) = (UpdateOutcome.Unset, default);
        ClearPanel(panel);
        panel.sub_programTextGroup.SetActive(true);
        InstalledProgram local = GetProgramCurrentVersionInfo();
        panel.sub_programLocalVersion.Text = local.name;
        Log.Info($"local version: {local.value}");
        panel.sub_statusText.Text = UpdateFlow.Instance.GetText("checking for update");

        string? text = DirClient.Instance.HasReply() ? DirClient.Instance.GetDirVersion() : null;
        if (text is null)
        {
            Pair<bool, string> answer = new();
            yield return FetchVersionFile(answer);
            if (!answer.first)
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
            yield return RequestPreviewFiles(file.PreviewResourceAddress, outcome);
            if (outcome.value == UpdateOutcome.Failed)
                yield break;
        }
        if (file.IsEvaluation && !Running._isEvaluationUpdate)
        {
            outcome.value = UpdateOutcome.Bypass;
            yield break;
        }
        ProgramVersionInfo newest = file.Newest;
        panel.sub_programNewestVersion.Text = newest.name;
        if (local.value >= newest.value)
        {
            UpdateFlow.Instance.SetMinResourceVersion(PatchVersion.Parse(newest.minimum_resource_version)); // which older programs don't need
            InstallerDownloader.Instance.ClearTempDir(GetLauncherTempDir());
            yield break;
        }
        InstallerDownloader.Instance.ClearTempDirExceptForPackFile(newest.value, GetLauncherTempDir());
        Log.Info($"has new version: {newest.value}");
        yield return OfferUpdate(newest, isRequired: local.value < newest.compatible_version, panel, outcome);
    }

    /// <summary>Takes over what a version file says of this installation.</summary>
    internal static void Note(VersionFile file)
    {
        Running._announced = file;
        Running._isEvaluationUpdate |= file.IsEvaluationUpdate;
    }

    /// <param name="answer">Stays without success when the player doesn't want to try any longer.</param>
    private static IEnumerator FetchVersionFile(Pair<bool, string> answer)
    {
        StepResult<MsgBoxResult> choice = new();
        while (choice.value != MsgBoxResult.Cancel)
        {
            yield return GetProgramVersion(answer);
            if (answer.first)
                yield break;
            string text = UpdateFlow.Instance.GetText("failed to check for update. click confirm to retry");
            yield return UpdateMessageBox.Pop(text, MsgBoxType.OKCancel, choice);
        }
    }

    private static IEnumerator RequestPreviewFiles(string address, StepResult<UpdateOutcome> outcome)
    {
        DirClient.Instance.ClearReply();
        yield return RequestVersionFiles(address, PreviewTimeout, outcome);
    }

    /// <param name="newest">The version to offer.</param>
    /// <param name="isRequired">Whether the servers no longer know the installed version.</param>
    /// <param name="panel">Shows the progress.</param>
    /// <param name="outcome">Proceed: the game goes on as it is installed.</param>
    private static IEnumerator OfferUpdate(ProgramVersionInfo newest, bool isRequired, UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        UpdateFlow flow = UpdateFlow.Instance;
        if (!isRequired && newest.value == flow.DeclinedVersion)
            yield break;
        string title = flow.GetText("newest version is {0}").Replace("{0}", newest.name, StringComparison.Ordinal);
        StepResult<bool> wantsIt = new();
        yield return UpdateChoosePanel.AskUpdate(title, newest.content, isRequired, wantsIt);
        if (wantsIt.value)
        {
            panel.OfferLater(!isRequired);
            Routine update = ClientHost.Instance.StartRoutine(UpdateProgram(newest, panel, outcome));
            yield return update;
            panel.OfferLater(false);
            if (isRequired || outcome.value == UpdateOutcome.Failed || update.Error is not null)
            {
                Log.Warning("UpdateCoroutine failed");
                yield return flow.StopAt(outcome.reason ?? "update failed", canPlayOn: !isRequired);
            }
        }
        flow.DeclinedVersion = newest.value;
        outcome.value = UpdateOutcome.Proceed;
    }
}
