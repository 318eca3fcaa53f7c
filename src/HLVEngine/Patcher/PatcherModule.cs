namespace HLVEngine.Patcher;

/// <summary>The library's entry points to the patcher, which keeps the game's packages up to date.</summary>
/// <remarks>
/// The long operations belong on a thread of the program's own and call back on it. The getters answer at any time, on any
/// thread.
/// </remarks>
public static class PatcherModule
{
    private static readonly PatcherCallbacks Callbacks = new();
    private static volatile ResourcePatcher _patcher = new(new(), Callbacks);

    /// <summary>Says where everything lies; may come again with other values.</summary>
    public static void Patcher_init(PatcherInitRecord record) => _patcher = new(record, Callbacks);

    /// <summary>Finds out what is installed and what the server has.</summary>
    public static PatcherResult Patcher_initresource() => _patcher.Check();

    /// <summary>Brings what the server has.</summary>
    public static PatcherResult Patcher_autoupdate() => _patcher.Update();

    /// <summary>Installs an expansion pack from a file.</summary>
    /// <param name="file">The archive.</param>
    /// <param name="id">For the log.</param>
    /// <param name="progressStart">What the progress is at the start, from 0 to 1.</param>
    /// <param name="progressEnd">And at the end.</param>
    public static PatcherResult Patcher_localupdate(string file, string id, double progressStart, double progressEnd)
        => _patcher.InstallPack(file, id, progressStart, progressEnd);

    /// <summary>Completes an installation that was cut off, and drops one that was made for other shipped resources.</summary>
    public static void Patcher_finishinstallation() => _patcher.FinishInstallation();

    /// <summary>Ends the downloads of the present operation; nothing is installed then.</summary>
    public static void Patcher_cancelOperation() => _patcher.Cancel();

    /// <summary>Whether the last operation has failed for want of room.</summary>
    public static bool Patcher_isDiskFull() => _patcher.IsDiskFull;

    public static UpdateStage Patcher_getUpdateStage() => _patcher.Stage;

    /// <summary>Bytes to download; 0 when there are none.</summary>
    public static long Patcher_getUpdateTotalSize() => _patcher.TotalSize;

    public static PatchVersion Patcher_getLocalVersion() => _patcher.Versions.Local;

    public static PatchVersion Patcher_getServerVersion() => _patcher.Versions.Server;

    /// <summary>Reads from the disk what is installed.</summary>
    public static PatchVersion Patcher_loadLocalVersion() => _patcher.LoadLocalVersion();

    /// <summary>The digest of the archive that brings the server's newest preview; none when there is none.</summary>
    public static string? Patcher_getServerPreviewPackMd5() => _patcher.ServerPreviewDigest;

    /// <summary>The digest of the archive that the installed preview came in; none when there is none.</summary>
    public static string? Patcher_loadPreviewPackMd5() => _patcher.LoadPreviewDigest();

    public static void Patcher_init_setTotalProgress(Action<double> callback) => Callbacks.SetTotalProgress = callback;

    public static void Patcher_init_setCurrentProgress(Action<double> callback) => Callbacks.SetCurrentProgress = callback;

    public static void Patcher_init_setStatusText(Action<string> callback) => Callbacks.SetStatusText = callback;

    public static void Patcher_init_setErrorText(Action<string> callback) => Callbacks.SetErrorText = callback;

    public static void Patcher_init_forEachFile(Action<string, Action<string>> callback) => Callbacks.ForEachFile = callback;

    public static void Patcher_init_deleteDirectory(Action<string> callback) => Callbacks.DeleteDirectory = callback;

    public static void Patcher_init_downloadFile(Func<string, string, int, DownloadCallbacks, bool> callback) => Callbacks.DownloadFile = callback;

    public static void Patcher_init_downloadFileResumable(Func<string, string, DownloadCallbacks, bool> callback)
        => Callbacks.DownloadFileResumable = callback;

    public static void Patcher_init_checkDiskFreeSpace(Func<string, ulong, bool> callback) => Callbacks.CheckDiskFreeSpace = callback;

    public static void Patcher_init_popMessageBox(Func<string, int, int> callback) => Callbacks.PopMessageBox = callback;

    public static void Patcher_init_needConfirmWirelessDownloading(Func<(bool MustAsk, bool IsAllowed)> callback)
        => Callbacks.NeedConfirmWirelessDownloading = callback;

    public static void Patcher_init_setConfirmWirelessDownloadingResult(Action<bool> callback)
        => Callbacks.SetConfirmWirelessDownloadingResult = callback;

    public static void Patcher_init_clearInstalledExpansionPack(Func<bool> callback) => Callbacks.ClearInstalledExpansionPack = callback;

    public static void Patcher_init_copyResBaseFiles(Func<bool> callback) => Callbacks.CopyResBaseFiles = callback;
}
