using System.Collections;
using System.Text;
using Client.Settings;
using Client.Update.Packs;
using Client.Update.Panels;
using Engine;
using Engine.Assets;
using Engine.WKit.Widgets;
using HLVEngine.Patcher;

namespace Client.Update.Program;

/// <summary>Finds out before the scripts start what is new, and brings it. Holds what the steps of the update share.</summary>
public sealed class UpdateFlow
{
    private const string TextFile = "launcher/stringtable.xml";
    private const string Template = "ui/prefab/panel_update";

    private readonly UpdateTextTable _texts = new();
    private PatchVersion _minResourceVersion = PatchVersion.Invalid;
    private volatile object? _wirelessChoice; // a bool once the player has been asked; also read by the patcher's thread

    private UpdateFlow()
    {
        if (BuiltInResources.ReadFile(TextFile) is { } file && !_texts.Load(Encoding.UTF8.GetString(file.Span)))
            Log.Warning($"{TextFile} is damaged: some update texts show in English");
    }

    public static UpdateFlow Instance { get; } = new();

    /// <summary>Whether the player has chosen to play what is installed, since the update can't go on.</summary>
    public bool IsGivenUp { get; internal set; }

    /// <summary>Makes sure that the texts are loaded.</summary>
    public static void Touch() => _ = Instance;

    public UpdateTextTable GetTextTable() => _texts;

    public string GetText(string key) => _texts.GetText(key);

    /// <summary>The oldest resources that the newest program can play with.</summary>
    public PatchVersion GetMinResourceVersion() => _minResourceVersion;

    public void SetMinResourceVersion(PatchVersion version) => _minResourceVersion = version;

    /// <summary>Whether the player has to be asked before anything large is downloaded, since it may cost him money.</summary>
    /// <param name="allowed">Whether a download may begin where he needn't be asked.</param>
    public bool NeedConfirmWirelessDownloading(out bool allowed)
    {
        allowed = _wirelessChoice is not false;
        return _wirelessChoice is null && UpdateFlowState.IsOnCarrierNetwork();
    }

    /// <summary>Keeps the player's answer for the rest of the run.</summary>
    public void SetWirelessDownloadingChoice(bool isAllowed) => _wirelessChoice = isAllowed;

    /// <summary>Asks the player if that is necessary; his answer isn't kept.</summary>
    public IEnumerator ConfirmWirelessDownloading(UpdateRecordA<bool> isAllowed)
    {
        if (!NeedConfirmWirelessDownloading(out isAllowed.value))
            yield break;
        UpdateMessageBoxRecord answer = new();
        yield return UpdateMessageBox.Pop(GetText("confirm download via wireless network"), MsgBoxType.YesNo, answer);
        isAllowed.value = answer.value == MsgBoxResult.Yes;
    }

    public bool IsProcessJustResumed() => UpdateFlowState.IsProcessJustResumed();

    /// <summary>Runs the whole update; the start-up waits for the end.</summary>
    /// <remarks>Whatever goes wrong, the player hears of it and may play what is installed.</remarks>
    public IEnumerator RunUpdate()
    {
        if (ClientHost.Instance.IsOffline)
            yield break;
        if (!IsGivenUp)
        {
            Routine steps = ClientHost.Instance.StartRoutine(RunSteps());
            yield return steps;
            if (steps.Error is not null)
                yield return StopAt("update server has error");
            UpdateUiLoaderHolder.GetLoader().CloseAll();
            UnusedAssets.Unload();
        }
        if (IsGivenUp)
            ListPacks();
    }

    /// <summary>Shows a message after which the player can only leave the game.</summary>
    internal static IEnumerator EndWith(string message)
    {
        yield return UpdateMessageBox.Pop(message, MsgBoxType.None);
        yield return Wait.Seconds(float.MaxValue);
    }

    /// <summary>Says why the update can't go on; ends when the player wants to play all the same.</summary>
    internal IEnumerator StopAt(string reason)
    {
        UIPanelUpdateMessageBox box = OfferToPlay(reason);
        while (box.Exists())
            yield return null;
        while (!IsGivenUp) // the game is about to close
            yield return null;
    }

    /// <summary>Asks the player whether to play what is installed or to leave.</summary>
    internal UIPanelUpdateMessageBox OfferToPlay(string reason)
    {
        UpdateBackground.Create(); // nothing is behind the very first questions
        UIPanelUpdateMessageBox box = UpdateMessageBox.Show(GetText(reason), MsgBoxType.YesNo, answer =>
        {
            IsGivenUp = answer == MsgBoxResult.Yes;
            if (!IsGivenUp)
                ClientHost.ExitGame();
        });
        (box.YesText, box.NoText) = ("play without updates", "leave the game");
        return box;
    }

    /// <summary>Expansion packs that are installed can be used without updates too, and others fetched once the server is back.</summary>
    private static void ListPacks()
    {
        ExpansionPackManager packs = ExpansionPackManager.Instance;
        packs.SetPackUrlRoot(PlatformConfig.GetResourceUpdateNode()?.Attribute("address")?.Value ?? "");
        packs.RefreshGetExpansionPackInfoList();
    }

    private IEnumerator RunSteps()
    {
        ClientHost host = ClientHost.Instance;
        bool checksProgram = !host.NoProgramUpdate;
        UIPanelUpdate panel = OpenPanel(host.isIosReview);
        UpdateRecordA<UpdateOutcome> outcome = new();
        yield return GameUpdater.RequestResourceVersion(panel, outcome);
        if (IsGivenUp)
            yield break;
        if (outcome.value == UpdateOutcome.Bypass)
        {
            yield return UpdateProgressView.RunResourceUpdate(panel, skipsAutoUpdate: true, new());
            panel.sub_progress.Value = 0.06f;
            panel.sub_statusText.Text = "6%";
            yield break;
        }
        panel.sub_progressLabel.SetActive(true);
        panel.versionInfoGo.SetActive(true);
        UpdateRecordA<MaintenanceInfo> maintenance = new();
        if (checksProgram)
            yield return GameUpdater.CheckForUpdate(panel, new(), maintenance);
        if (IsGivenUp)
            yield break;
        yield return UpdateProgressView.ShowMaintenance(panel, maintenance.value.status, maintenance.value.reason ?? "");
        yield return UpdateProgressView.RunResourceUpdate(panel, host.IsNoResourceUpdate(), new());
    }

    /// <param name="isReview">A reviewer sees no numbers, only that something is being done.</param>
    private UIPanelUpdate OpenPanel(bool isReview)
    {
        GameObject owner = UpdateUiLoaderHolder.GetLoader().LoadPanel(Template)
            ?? throw new InvalidOperationException($"the panel {Template} is missing");
        UIPanelUpdate panel = owner.AddComponent<UIPanelUpdate>();
        panel.sub_progressLabel.SetActive(isReview);
        panel.versionInfoGo.SetActive(false);
        panel.sub_statusText.Text = "";
        panel.sub_progress.GameObject.SetActive(!isReview);
        panel.sub_statusText.GameObject.SetActive(!isReview);
        if (isReview)
            panel.sub_progressLabel.GetComponent<WKLabel>()!.Text = GetText("connect server");
        return panel;
    }
}
