namespace HLVEngine.Patcher;

/// <summary>What the patcher wants to hear of a download; none: not that.</summary>
public sealed class DownloadCallbacks
{
    /// <summary>Gets the file's size in bytes; -1 when the server doesn't say.</summary>
    public Action<long>? onFileStart { get; init; }

    public Action? onFileDone { get; init; }

    /// <summary>Gets the bytes received so far and says whether to go on.</summary>
    public Func<long, bool>? onProgressChange { get; init; }

    public Action<DownloadErrorKind>? onRetError { get; init; }

    /// <summary>Gets the web client's status and that of the server's answer, 0 without an answer.</summary>
    public Action<int, int>? onNetError { get; init; }

    public enum DownloadErrorKind
    {
        /// <summary>The file can't be written.</summary>
        AccessError = 4,
        OtherError = 7,
    }
}
