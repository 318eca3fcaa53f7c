using System.Collections;
using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Client.Sdk;
using Client.Sdk.Android;
using Client.Update.Panels;

namespace Client.Update.Program;

/// <summary>Has a store bring the new version: asks, shows how far it is, and hears its answers as messages to this object.</summary>
public sealed class ProgramUpdateDRS : ScriptComponent
{
    /// <summary>Seconds that the store has to say whether there is something newer.</summary>
    private const float AnswerTimeout = 10f;

    private const int InstallPending = 4, DownloadFailed = 5; // states of the store's downloads

    private Action<StoreVersionInfo>? _needUpdateInfoHandler;
    private Action<long, long>? _appProgressHandler, _drsProgressHandler;
    private Action<int, int, string>? _appStateHandler, _drsStateHandler;

    public static ProgramUpdateDRS Instance => Singleton<ProgramUpdateDRS>.Instance;

    /// <summary>The store of this edition; tests take their own.</summary>
    internal IStoreUpdate? Store
    {
        get => field ?? (AndroidPlayer.IsPresent ? new PhoneStore() : new NoStore());
        set;
    }

    /// <summary>Asks whether there is something newer.</summary>
    public static void CheckNeedUpdate() => Call(nameof(CheckNeedUpdate), static store => store.PBCheckNeedUpdate());

    public static void StartCommonUpdate() => Call(nameof(StartCommonUpdate), static store => store.PBStartSaveUpdate(false));

    /// <summary>Starts the kind of update that loads less.</summary>
    public static void StartSaveUpdate() => Call(nameof(StartSaveUpdate), static store => store.PBStartSaveUpdate(true));

    /// <summary>Asks the store, then the player how he wants it, and follows the download.</summary>
    public static IEnumerator UpdateCoroutine(ProgramVersionInfo version, UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        Log.Info(nameof(UpdateCoroutine));
        ProgramUpdateDRS store = Instance;
        yield return store.RunStoreUpdate(panel, outcome);
        store.ClearHandlers();
    }

    /// <summary>Has the store begin at once.</summary>
    public static IEnumerator PopDRSCoroutine(ProgramVersionInfo version, UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        Log.Info(nameof(PopDRSCoroutine));
        ProgramUpdateDRS store = Instance;
        yield return store.WatchStoreDownload(panel, StartSaveUpdate, outcome);
    }

    public void OnCheckNeedUpdateInfo(string message) => Receive(nameof(OnCheckNeedUpdateInfo), message, info => _needUpdateInfoHandler?.Invoke(new()
    {
        received = true,
        newApkSize = Long(info, "newApkSize"),
        newFeature = Text(info, "newFeature"),
        patchSize = Long(info, "patchSize"),
        status = Int(info, "status"),
        updateDownloadUrl = Text(info, "updateDownloadUrl"),
        updateMethod = Int(info, "updateMethod"),
    }));

    public void OnDownloadAppProgressChanged(string message)
        => Receive(nameof(OnDownloadAppProgressChanged), message, info => Report(info, _appProgressHandler));

    public void OnDownloadAppStateChanged(string message)
        => Receive(nameof(OnDownloadAppStateChanged), message, info => Report(info, _appStateHandler));

    public void OnDownloadDRSProgressChanged(string message)
        => Receive(nameof(OnDownloadDRSProgressChanged), message, info => Report(info, _drsProgressHandler));

    public void OnDownloadDRSStateChanged(string message)
        => Receive(nameof(OnDownloadDRSStateChanged), message, info => Report(info, _drsStateHandler));

    private static void Call(string name, Action<IStoreUpdate> call)
    {
        _ = Instance; // hears the answer
        Log.Info(name);
        call(Instance.Store!);
    }

    /// <summary>Reads a message; a damaged one reaches nobody.</summary>
    private static void Receive(string name, string message, Action<XElement> handle)
    {
        Log.Info($"{name}: {message}");
        try
        {
            handle(SafeXml.Parse(message));
        }
        catch (Exception error) when (error is XmlException or InvalidDataException or FormatException or OverflowException)
        {
            Log.Warning($"the store's message can't be read: {error.Message}");
        }
    }

    private static void Report(XElement info, Action<long, long>? handler)
    {
        (long received, long total) = (Long(info, "receiveDataLen"), Long(info, "totalDataLen"));
        handler?.Invoke(received, total);
    }

    private static void Report(XElement info, Action<int, int, string>? handler)
    {
        (int state, int code, string message) = (Int(info, "state"), Int(info, "errorCode"), Text(info, "errorMsg"));
        handler?.Invoke(state, code, message);
    }

    private static string Text(XElement info, string name)
        => info.Element(name)?.Value ?? throw new InvalidDataException($"there is no <{name}>");

    private static long Long(XElement info, string name) => long.Parse(Text(info, name));

    private static int Int(XElement info, string name) => int.Parse(Text(info, name));

    private IEnumerator RunStoreUpdate(UIPanelUpdate panel, StepResult<UpdateOutcome> outcome)
    {
        UpdateFlow flow = UpdateFlow.Instance;
        outcome.value = UpdateOutcome.Failed;
        StepResult<StoreVersionInfo> answer = new();
        yield return WaitNeedUpdateInfo(AnswerTimeout, answer);
        if (answer.value is not { } info)
        {
            Log.Warning("CheckNeedUpdate timeout");
            yield break;
        }
        Log.Info("CheckNeedUpdate success");
        if (info.updateMethod == 0)
        {
            Log.Warning("No Update Available");
            outcome.reason = "no update available";
            yield break;
        }
        StepResult<UpdateTypeChoice> choice = new();
        yield return UpdateChoosePanel.ChooseUpdateType(choice);
        StepResult<bool> isAllowed = new() { value = true };
        if (choice.value == UpdateTypeChoice.Common)
            yield return flow.ConfirmWirelessDownloading(isAllowed);
        if (isAllowed.value && choice.value != UpdateTypeChoice.None)
            yield return WatchStoreDownload(panel, choice.value == UpdateTypeChoice.Save ? StartSaveUpdate : StartCommonUpdate, outcome);
        else
            outcome.value = UpdateOutcome.Proceed;
    }

    /// <param name="timeout">Seconds.</param>
    /// <param name="answer">Stays empty when none has come in time.</param>
    private IEnumerator WaitNeedUpdateInfo(float timeout, StepResult<StoreVersionInfo> answer)
    {
        _needUpdateInfoHandler = info => answer.value = info;
        CheckNeedUpdate();
        float start = Clock.RealTime;
        while (answer.value is null && Clock.RealTime - start <= timeout)
            yield return null;
        if (answer.value is null)
            _needUpdateInfoHandler = null;
    }

    /// <summary>Starts a download of the store and shows how far it is. Ends only when it has failed or the player doesn't want to wait: otherwise the store replaces the game.</summary>
    private IEnumerator WatchStoreDownload(UIPanelUpdate panel, Action start, StepResult<UpdateOutcome> outcome)
    {
        UpdateFlow flow = UpdateFlow.Instance;
        panel.sub_statusText.Text = flow.GetText("preparing to update");
        string? error = null;
        _appStateHandler = (state, code, message) => ShowState("DownloadApp", state, code, message);
        _drsStateHandler = (state, code, message) => ShowState("DownloadDRS", state, code, message);
        _appProgressHandler = (received, total) => ShowProgress("downloading installer", received, total);
        _drsProgressHandler = (received, total) => ShowProgress("downloading drs", received, total);
        start();
        while (error is null && !panel.IsPutOff)
            yield return null;
        ClearHandlers();
        (outcome.value, outcome.reason) = (error is null ? UpdateOutcome.Proceed : UpdateOutcome.Failed, error);

        void ShowProgress(string key, long received, long total)
        {
            panel.sub_statusText.Text = flow.GetText(key);
            panel.sub_progress.Value = (float)received / Math.Max(total, 1);
            panel.sub_progressText.Text = $"{UpdateProgressView.FormatSize(received)}/{UpdateProgressView.FormatSize(total)}";
        }

        void ShowState(string what, int state, int code, string message)
        {
            if (state == InstallPending)
            {
                panel.sub_statusText.Text = flow.GetText("waiting for finish install");
                panel.sub_progress.Value = 1f;
                panel.sub_progressText.Text = "";
            }
            if (state != DownloadFailed)
                return;
            Log.Warning($"{what} failed, state={state}, errorCode={code}, errorMsg={message}");
            error = flow.GetText("download error: {0}").Replace("{0}", message, StringComparison.Ordinal);
        }
    }

    private void ClearHandlers()
    {
        _needUpdateInfoHandler = null;
        _appProgressHandler = _drsProgressHandler = null;
        _appStateHandler = _drsStateHandler = null;
    }
}
