using System.Collections;
using Client.Net.Session;
using Client.Settings;
using Client.Update.Panels;
using Engine;

namespace Client.Update.Program;

/// <remarks>The files in which the resource server announces its versions.</remarks>
public static partial class GameUpdater
{
    /// <summary>Seconds after which the version files are asked for again.</summary>
    private const float VersionTimeout = 1f;

    /// <summary>Has the directory client fetch the version files; asks until both are there.</summary>
    /// <exception cref="InvalidDataException">The platform configuration names no address.</exception>
    public static IEnumerator RequestResourceVersion(UIPanelUpdate panel, UpdateRecordA<UpdateOutcome> outcome)
    {
        outcome.value = UpdateOutcome.Unset;
        ClearPanel(panel);
        panel.sub_statusText.Text = UpdateFlow.Instance.GetText("checking for update");
        string address = PlatformConfig.GetResourceUpdateNode()?.Attribute("address")?.Value
            ?? throw new InvalidDataException("the platform configuration has no \"resource_update\" with an \"address\"");
        bool isReview = ClientHost.Instance.isIosReview;

        using ServerWait wait = new();
        while (true)
        {
            ShowProgress(panel, DirClient.Instance.GetVersionTxt() is null ? 0.02f : 0.03f);
            DirClient.RequestVersionFile(address);
            float end = Clock.RealTime + VersionTimeout;
            while (!DirClient.Instance.HasReply() && Clock.RealTime <= end)
            {
                if (!wait.GoesOn())
                    yield break;
                yield return null;
            }
            if (DirClient.Instance.HasReply())
                break;
            Log.Warning("RequestHttpVersion get dir info time out");
        }
        ShowProgress(panel, 0.04f);
        outcome.value = isReview ? UpdateOutcome.Bypass : UpdateOutcome.Proceed;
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
