namespace HLVEngine.Patcher;

/// <summary>What the patcher asks of the program. It transfers nothing and shows nothing itself.</summary>
internal sealed class PatcherCallbacks
{
    public Action<double> SetTotalProgress { get; set; } = static _ => { };

    public Action<double> SetCurrentProgress { get; set; } = static _ => { };

    public Action<string> SetStatusText { get; set; } = static _ => { };

    public Action<string> SetErrorText { get; set; } = static _ => { };

    /// <summary>Calls back with each file of a folder.</summary>
    public Action<string, Action<string>> ForEachFile { get; set; } = static (_, _) => { };

    public Action<string> DeleteDirectory { get; set; } = static _ => { };

    /// <summary>Address, path, milliseconds until it has to answer.</summary>
    public Func<string, string, int, DownloadCallbacks, bool> DownloadFile { get; set; } = static (_, _, _, _) => false;

    public Func<string, string, DownloadCallbacks, bool> DownloadFileResumable { get; set; } = static (_, _, _) => false;

    public Func<string, ulong, bool> CheckDiskFreeSpace { get; set; } = static (_, _) => true;

    /// <summary>Text and buttons; the answer is the button's number.</summary>
    public Func<string, int, int> PopMessageBox { get; set; } = static (_, _) => 0;

    /// <summary>Whether the player has to be asked, and else whether he allows it.</summary>
    public Func<(bool MustAsk, bool IsAllowed)> NeedConfirmWirelessDownloading { get; set; } = static () => (false, true);

    public Action<bool> SetConfirmWirelessDownloadingResult { get; set; } = static _ => { };

    public Func<bool> ClearInstalledExpansionPack { get; set; } = static () => true;

    public Func<bool> CopyResBaseFiles { get; set; } = static () => false;
}
