using System.Collections;
using System.Text;
using Client.Settings;
using Client.Update.Packs;
using Client.Update.Panels;
using Client.Update.Resources;
using Engine.Assets;
using Engine.WKit.Widgets;
using HLVEngine.Patcher;

namespace Client.Update.Program;

/// <summary>Finds out before the scripts start what is new, and brings it. Holds what the steps of the update share.</summary>
public sealed class UpdateFlow : WorldSystem<UpdateFlow>
{
    private const string TextFile = "launcher/stringtable.xml";
    private const string Template = "ui/prefab/panel_update";

    private readonly UpdateFlowState _run = World.Current.System<UpdateFlowState>();
    private readonly UpdateTextTable _texts = new();
    private PatchVersion _minResourceVersion = PatchVersion.Invalid;
    private volatile object? _wirelessChoice; // a bool once the player has been asked; also read by the patcher's thread

    public UpdateFlow()
    {
        if (BuiltInResources.ReadFile(TextFile) is { } file && !_texts.Load(Encoding.UTF8.GetString(file.Span)))
            Log.Warning($"{TextFile} is damaged: some update texts show in English");
    }

    /// <summary>The program version that the player doesn't want in this run; 0 for none.</summary>
    internal int DeclinedVersion { get; set; }

    /// <summary>Seconds that a server may take until the player is told.</summary>
    internal float QuietTime { get; set; } = 4f;

    /// <summary>Makes sure that the texts are loaded.</summary>
    public static void Touch() => _ = Instance;

    public UpdateTextTable GetTextTable() => _texts;

    public string GetText(string key) => _texts.GetText(key);

    /// <summary>The oldest resources that the newest program can play with; invalid in an older one.</summary>
    public PatchVersion GetMinResourceVersion() => _minResourceVersion;

    public void SetMinResourceVersion(PatchVersion version) => _minResourceVersion = version;

    /// <summary>Whether the player has to be asked before anything large is downloaded, since it may cost him money.</summary>
    /// <param name="allowed">Whether a download may begin where he needn't be asked.</param>
    public bool NeedConfirmWirelessDownloading(out bool allowed)
    {
        allowed = _wirelessChoice is not false;
        return _wirelessChoice is null && _run.HasCarrierNetwork;
    }

    /// <summary>Keeps the player's answer for the rest of the run.</summary>
    public void SetWirelessDownloadingChoice(bool isAllowed) => _wirelessChoice = isAllowed;

    /// <summary>Asks the player if that is necessary; his answer isn't kept.</summary>
    public IEnumerator ConfirmWirelessDownloading(StepResult<bool> isAllowed)
    {
        if (!NeedConfirmWirelessDownloading(out isAllowed.value))
            yield break;
        StepResult<MsgBoxResult> answer = new();
        yield return UpdateMessageBox.Pop(GetText("confirm download via wireless network"), MsgBoxType.YesNo, answer);
        isAllowed.value = answer.value == MsgBoxResult.Yes;
    }

    public bool IsProcessJustResumed() => _run.HasJustResumed;

    /// <summary>Runs the whole update; the start-up waits for the end.</summary>
    /// <remarks>Whatever goes wrong, the player hears of it, and may play what is installed if the servers still know that.</remarks>
    public IEnumerator RunUpdate()
    {
        if (ClientHost.Instance.IsOffline)
            yield break;
        DeclinedVersion = 0;
        Routine steps = ClientHost.Instance.StartRoutine(RunSteps());
        yield return steps;
        if (steps.Error is not null)
        {
            yield return StopAt("update server has error", CanPlayInstalled());
            ListPacks();
        }
        UpdateUiLoaderHolder.GetLoader().CloseAll();
        UnusedAssets.Unload();
    }

    /// <summary>Reads the list of expansion packs: installed ones can be used without updates too, and others fetched once the server is there.</summary>
    internal static void ListPacks()
    {
        ExpansionPackManager packs = ExpansionPackManager.Instance;
        packs.SetPackUrlRoot(PlatformConfig.GetResourceUpdateNode()?.Attribute("address")?.Value ?? "");
        packs.RefreshGetExpansionPackInfoList();
    }

    /// <summary>Shows a message after which the player can only leave the game.</summary>
    internal static IEnumerator EndWith(string message) => Instance.StopAt(message, canPlayOn: false);

    /// <summary>Says why the update can't go on; ends when the player wants to play all the same.</summary>
    /// <param name="reason">A text or its key.</param>
    /// <param name="canPlayOn">False: he can only leave, and this never ends.</param>
    internal IEnumerator StopAt(string reason, bool canPlayOn = true)
    {
        yield return HealthNotice.WaitForEnd();
        StepResult<bool> playsOn = new();
        OfferToPlay(reason, playsOn, canPlayOn);
        while (!playsOn.value)
            yield return null;
    }

    /// <summary>Asks the player whether to play what is installed or to leave.</summary>
    /// <inheritdoc cref="StopAt"/>
    internal UIPanelUpdateMessageBox OfferToPlay(string reason, StepResult<bool> playsOn, bool canPlayOn = true)
    {
        UpdateBackground.Create(); // nothing is behind the very first questions
        if (!canPlayOn)
            return UpdateMessageBox.Show(GetText(reason), MsgBoxType.None);
        UIPanelUpdateMessageBox box = UpdateMessageBox.Show(GetText(reason), MsgBoxType.YesNo, answer =>
        {
            playsOn.value = answer == MsgBoxResult.Yes;
            if (!playsOn.value)
                ClientHost.ExitGame();
        });
        (box.YesText, box.NoText) = ("play without updates", "leave the game");
        return box;
    }

    /// <summary>Whether the newest program can play with the installed resources.</summary>
    internal bool CanPlayInstalled() => !(GameDataInstaller.Instance.LoadLocalVersion() < _minResourceVersion);

    private IEnumerator RunSteps()
    {
        ClientHost host = ClientHost.Instance;
        UIPanelUpdate panel = OpenPanel(host.isIosReview);
        StepResult<UpdateOutcome> outcome = new();
        StepResult<MaintenanceInfo> maintenance = new();
        do
        {
            yield return GameUpdater.RequestResourceVersion(panel, outcome);
            if (outcome.value == UpdateOutcome.Bypass)
            {
                yield return UpdateProgressView.RunResourceUpdate(panel, skipsAutoUpdate: true, new());
                panel.sub_progress.Value = 0.06f;
                panel.sub_statusText.Text = "6%";
                yield break;
            }
            panel.sub_progressLabel.SetActive(true);
            panel.versionInfoGo.SetActive(true);
            if (outcome.value != UpdateOutcome.Failed && !host.NoProgramUpdate)
                yield return GameUpdater.CheckForUpdate(panel, outcome, maintenance);
            if (outcome.value == UpdateOutcome.Failed) // nobody knows what there is: the player goes on without
            {
                ListPacks();
                yield break;
            }
            yield return UpdateProgressView.ShowMaintenance(panel, maintenance.value.status, maintenance.value.reason ?? "");
        }
        while (maintenance.value.status); // the player looks again whether the servers are back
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
