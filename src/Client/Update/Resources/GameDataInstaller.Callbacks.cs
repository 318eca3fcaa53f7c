using System.Collections;
using System.Net;
using Client.Core.Threads;
using Client.Sdk;
using Client.Settings;
using Client.Update.Downloads;
using Client.Update.Packs;
using Client.Update.Panels;
using Client.Update.Program;
using HLVEngine.Patcher;
using DownloadErrorKind = HLVEngine.Patcher.DownloadCallbacks.DownloadErrorKind;

namespace Client.Update.Resources;

/// <remarks>What the patcher asks for while it works, mostly on its worker's thread.</remarks>
public sealed partial class GameDataInstaller
{
    /// <summary>Milliseconds that a server of large files may take to answer.</summary>
    private const int AnswerTimeout = 30_000;

    /// <summary>Milliseconds between two attempts while the network comes back after a pause of the whole program.</summary>
    private const int RetryPause = 1000;

    private readonly UpdateFlow _flow = UpdateFlow.Instance; // that of this world, whatever runs when a question comes
    private double _totalProgress;
    private double _currentProgress;
    private volatile string _statusText = "";
    private volatile string _errorText = "";
    private volatile DownloadFileSaver? _download; // the last one
    private volatile bool _isAsking;

    /// <summary>From 0 to 1.</summary>
    public double GetTotalProgress() => Volatile.Read(ref _totalProgress);

    /// <summary>That of the present file, from 0 to 1.</summary>
    public double GetCurrentProgress() => Volatile.Read(ref _currentProgress);

    /// <summary>What the patcher is doing, for the player.</summary>
    public string GetStatusText() => _statusText;

    /// <summary>What has gone wrong last, for the log.</summary>
    public string GetErrorText() => _errorText;

    /// <summary>Whether the patcher waits for the player.</summary>
    public bool IsAsking() => _isAsking;

    /// <summary>Has the patcher give up its downloads; what is installed stays as it is.</summary>
    public void Cancel()
    {
        _result = (int)PatcherResult.Cancel; // the worker may take a moment to say so
        _patcher.Patcher_cancelOperation();
        _download?.Cancel();
    }

    public override void ShutDown()
    {
        if (IsRunning())
            Cancel();
    }

    private void RegisterCallbacks()
    {
        _patcher.Patcher_init_setTotalProgress(value => Volatile.Write(ref _totalProgress, value));
        _patcher.Patcher_init_setCurrentProgress(value => Volatile.Write(ref _currentProgress, value));
        _patcher.Patcher_init_setStatusText(text => _statusText = text);
        _patcher.Patcher_init_setErrorText(text => _errorText = text);
        _patcher.Patcher_init_forEachFile(ForEachFile);
        _patcher.Patcher_init_deleteDirectory(DeleteDirectory);
        _patcher.Patcher_init_downloadFile(DownloadFile);
        _patcher.Patcher_init_downloadFileResumable(DownloadFileResumable);
        _patcher.Patcher_init_checkDiskFreeSpace(AndroidStorageHelper.HasEnoughSpace);
        _patcher.Patcher_init_popMessageBox(PopMessageBox);
        _patcher.Patcher_init_needConfirmWirelessDownloading(() => (_flow.NeedConfirmWirelessDownloading(out bool isAllowed), isAllowed));
        _patcher.Patcher_init_setConfirmWirelessDownloadingResult(isAllowed => _flow.SetWirelessDownloadingChoice(isAllowed));
        _patcher.Patcher_init_clearInstalledExpansionPack(static () => ExpansionPackManager.Instance.ClearInstalledExpansionPack());
        _patcher.Patcher_init_copyResBaseFiles(CopyResBaseFiles);
    }

    private static void ForEachFile(string directory, Action<string> visit) => Guard.TryOnDisk(
        $"the files of {directory} can't all be visited", () => Array.ForEach(Directory.GetFiles(directory), visit));

    private static void DeleteDirectory(string directory)
    {
        if (Directory.Exists(directory))
            Guard.TryOnDisk($"{directory} can't be deleted", () => Directory.Delete(directory, recursive: true));
    }

    /// <summary>Downloads a file, whatever there is under its name.</summary>
    private bool DownloadFile(string url, string path, int timeout, DownloadCallbacks callbacks)
    {
        Log.Info($"downloadfile url:{url}   path:{path}");
        return Download(url, path, timeout, callbacks, isLastAttempt: true) is true;
    }

    /// <summary>Downloads a file unless the right one is there. Goes on where an earlier download stopped.</summary>
    private bool DownloadFileResumable(string url, string path, DownloadCallbacks callbacks)
    {
        Log.Info($"downloadFileResumable url: {url},localPath: {path}");
        while (true)
        {
            if (Download(url, path, AnswerTimeout, callbacks, isLastAttempt: false) is { } isWhole)
                return isWhole;
            Log.Warning("downloadFileResumable retry because IsProcessJustResumed");
            Thread.Sleep(RetryPause);
        }
    }

    /// <returns>Whether the file is there; none: it is worth another attempt.</returns>
    private bool? Download(string url, string path, int timeout, DownloadCallbacks callbacks, bool isLastAttempt)
    {
        bool hasStarted = false;
        DownloadFileSaver saver = _download = new() { Timeout = timeout, Largest = callbacks.Largest };
        saver.Progress += (_, progress) =>
        {
            if (!hasStarted)
                callbacks.onFileStart?.Invoke(progress.Total);
            hasStarted = true;
            if (callbacks.onProgressChange?.Invoke(progress.Received) is false)
                saver.Cancel();
        };
        try
        {
            bool isWhole = callbacks.Digest is { } md5 ? saver.SaveChecked(url, path, md5) : saver.Save(url, path);
            if (isWhole)
                callbacks.onFileDone?.Invoke();
            return isWhole;
        }
        catch (WebException error)
        {
            Log.Warning($"WebException occurs when downloading {url}: {error.Message}");
            if (!isLastAttempt && _flow.IsProcessJustResumed())
                return null;
            callbacks.onNetError?.Invoke((int)error.Status, FindServerStatus(error));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Warning($"UnauthorizedAccessException occurs when downloading {url}: {error.Message}");
            callbacks.onRetError?.Invoke(DownloadErrorKind.AccessError);
        }
        catch (Exception error)
        {
            Log.Warning($"Exception occurs when downloading {url}: {error.Message}");
            callbacks.onRetError?.Invoke(DownloadErrorKind.OtherError);
        }
        return false;
    }

    /// <summary>The server's answer, such as 404; 0 when there was none.</summary>
    private static int FindServerStatus(Exception? error)
    {
        while (error is not (null or HttpRequestException))
            error = error.InnerException;
        return (int)((error as HttpRequestException)?.StatusCode ?? 0);
    }

    /// <summary>Asks the player and waits for his answer. Where that can't be, the box opens and nobody waits.</summary>
    private int PopMessageBox(string text, int type)
    {
        if (!_workerStarted)
        {
            MainThreadTask.RunAsync(UpdateMessageBox.Pop(text, (MsgBoxType)type));
            return (int)MsgBoxResult.None;
        }
        StepResult<MsgBoxResult> answer = new();
        _isAsking = true;
        MainThreadTask.RunUntilFinish(Ask());
        _isAsking = false;
        return (int)answer.value;

        IEnumerator Ask()
        {
            if (ClientHost.Instance.hideUpdate)
                answer.value = MsgBoxResult.OK;
            else
                yield return UpdateMessageBox.Pop(text, (MsgBoxType)type, answer);
        }
    }

    private bool CopyResBaseFiles()
    {
        Log.Info("start to copyResBaseFiles");
        return StreamingAssetHelper.CopyAssetDirectory(_resBasePath, _initRecord.backupAssetsPath, _flow.GetText("installing game data"));
    }
}
