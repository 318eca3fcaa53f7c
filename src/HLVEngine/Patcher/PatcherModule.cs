namespace HLVEngine.Patcher;

/// <summary>The library's entry points to the patcher, which keeps the game's packages up to date.</summary>
/// <remarks>
/// The long operations belong on a thread of the program's own and call back on it. The getters answer at any time, on any
/// thread.
/// </remarks>
public sealed class PatcherModule
{
    private readonly PatcherCallbacks _callbacks = new();
    private volatile ResourcePatcher _patcher;

    public PatcherModule() => _patcher = new(new(), _callbacks);

    /// <summary>Says where everything lies; may come again with other values.</summary>
    public void Patcher_init(PatcherInitRecord record) => _patcher = new(record, _callbacks);

    /// <summary>Finds out what is installed and what the server has.</summary>
    public PatcherResult Patcher_initresource() => _patcher.Check();

    /// <summary>Brings what the server has.</summary>
    public PatcherResult Patcher_autoupdate() => _patcher.Update();

    /// <summary>Installs an expansion pack from a file.</summary>
    /// <param name="id">For the log.</param>
    /// <param name="progressStart">What the progress is at the start, from 0 to 1.</param>
    /// <param name="progressEnd">And at the end.</param>
    public PatcherResult Patcher_localupdate(string file, string id, double progressStart, double progressEnd)
        => _patcher.InstallPack(file, id, progressStart, progressEnd);

    /// <summary>Completes an installation that was cut off, and drops one that was made for other shipped resources.</summary>
    public void Patcher_finishinstallation() => _patcher.FinishInstallation();

    /// <summary>Ends the downloads of the present operation; nothing is installed then.</summary>
    public void Patcher_cancelOperation() => _patcher.Cancel();

    /// <summary>Whether the last operation has failed for want of room.</summary>
    public bool Patcher_isDiskFull() => _patcher.IsDiskFull;

    public UpdateStage Patcher_getUpdateStage() => _patcher.Stage;

    /// <summary>Bytes to download; 0 when there are none.</summary>
    public long Patcher_getUpdateTotalSize() => _patcher.TotalSize;

    public PatchVersion Patcher_getLocalVersion() => _patcher.Versions.Local;

    public PatchVersion Patcher_getServerVersion() => _patcher.Versions.Server;

    /// <summary>Reads from the disk what is installed.</summary>
    public PatchVersion Patcher_loadLocalVersion() => _patcher.LoadLocalVersion();

    /// <summary>The digest of the archive that brings the server's newest preview; none when there is none.</summary>
    public string? Patcher_getServerPreviewPackMd5() => _patcher.ServerPreviewDigest;

    /// <summary>The digest of the archive that the installed preview came in; none when there is none.</summary>
    public string? Patcher_loadPreviewPackMd5() => _patcher.LoadPreviewDigest();

    public void Patcher_init_setTotalProgress(Action<double> callback) => _callbacks.SetTotalProgress = callback;

    public void Patcher_init_setCurrentProgress(Action<double> callback) => _callbacks.SetCurrentProgress = callback;

    public void Patcher_init_setStatusText(Action<string> callback) => _callbacks.SetStatusText = callback;

    public void Patcher_init_setErrorText(Action<string> callback) => _callbacks.SetErrorText = callback;

    public void Patcher_init_forEachFile(Action<string, Action<string>> callback) => _callbacks.ForEachFile = callback;

    public void Patcher_init_deleteDirectory(Action<string> callback) => _callbacks.DeleteDirectory = callback;

    public void Patcher_init_downloadFile(Func<string, string, int, DownloadCallbacks, bool> callback) => _callbacks.DownloadFile = callback;

    public void Patcher_init_downloadFileResumable(Func<string, string, DownloadCallbacks, bool> callback)
        => _callbacks.DownloadFileResumable = callback;

    public void Patcher_init_checkDiskFreeSpace(Func<string, ulong, bool> callback) => _callbacks.CheckDiskFreeSpace = callback;

    public void Patcher_init_popMessageBox(Func<string, int, int> callback) => _callbacks.PopMessageBox = callback;

    public void Patcher_init_needConfirmWirelessDownloading(Func<(bool MustAsk, bool IsAllowed)> callback)
        => _callbacks.NeedConfirmWirelessDownloading = callback;

    public void Patcher_init_setConfirmWirelessDownloadingResult(Action<bool> callback)
        => _callbacks.SetConfirmWirelessDownloadingResult = callback;

    public void Patcher_init_clearInstalledExpansionPack(Func<bool> callback) => _callbacks.ClearInstalledExpansionPack = callback;

    public void Patcher_init_copyResBaseFiles(Func<bool> callback) => _callbacks.CopyResBaseFiles = callback;
}
