using System.Collections;
using Client.Net.Session;
using Client.Settings;
using Client.Update.Panels;

namespace Client.Update.Program;

/// <remarks>The files in which the resource server announces its versions.</remarks>
public sealed partial class GameUpdater
{
    /// <summary>Seconds after which the version files are asked for again.</summary>
    private const float VersionTimeout = 1f;

    /// <summary>Has the directory client fetch the version files; asks until both are there.</summary>
    /// <param name="panel">Shows how far it is.</param>
    /// <param name="outcome">Failed: the player goes on without the server, which doesn't answer.</param>
    /// <exception cref="InvalidDataException">The platform configuration names no address.</exception>
    public static IEnumerator RequestResourceVersion(UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        outcome.value = UpdateOutcome.Unset;
        ClearPanel(panel);
        panel.GameObject.SetActive(true);
        panel.sub_statusText.Text = UpdateFlow.Instance.GetText("checking for update");
        string address = PlatformConfig.GetResourceUpdateNode()?.Attribute("address")?.Value
            ?? throw new InvalidDataException("the platform configuration has no \"resource_update\" with an \"address\"");
        yield return RequestVersionFiles(address, VersionTimeout, outcome, () => ShowProgress(panel, DirClient.Instance.GetVersionTxt() is null ? 0.02f : 0.03f));
        if (outcome.value == UpdateOutcome.Failed)
            yield break;
        ShowProgress(panel, 0.04f);
        outcome.value = ClientHost.Instance.isIosReview ? UpdateOutcome.Bypass : UpdateOutcome.Proceed;
    }

    /// <param name="address">The folder of the files.</param>
    /// <param name="timeout">Seconds after which they are asked for again.</param>
    /// <param name="outcome">Failed when the player doesn't want to wait any longer.</param>
    /// <param name="onRequest">Runs whenever they are asked for.</param>
    private static IEnumerator RequestVersionFiles(string address, float timeout, StepResult<UpdateOutcome> outcome, Action? onRequest = null)
    {
        using ServerWait wait = new();
        while (true)
        {
            onRequest?.Invoke();
            DirClient.RequestVersionFile(address);
            float end = Clock.RealTime + timeout;
            while (!DirClient.Instance.HasReply() && Clock.RealTime <= end)
            {
                if (!wait.GoesOn())
                {
                    outcome.value = UpdateOutcome.Failed;
                    yield break;
                }
                yield return null;
            }
            if (DirClient.Instance.HasReply())
                yield break;
            Log.Warning("RequestHttpVersion get dir info time out");
        }
    }

    private static void ClearPanel(UIPanelUpdate panel)
    {
        panel.sub_programTextGroup.SetActive(false);
        panel.sub_resourceTextGroup.SetActive(false);
        panel.sub_progress.Value = 0f;
        panel.sub_progressText.Text = panel.sub_programLocalVersion.Text = panel.sub_programNewestVersion.Text = panel.sub_statusText.Text = "";
    }

    private static void ShowProgress(UIPanelUpdate panel, float progress)
    {
        panel.sub_progress.Value = progress;
        panel.sub_statusText.Text = $"{progress * 100f:0}%";
    }
}
