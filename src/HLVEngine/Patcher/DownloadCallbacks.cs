namespace HLVEngine.Patcher;

/// <summary>What the patcher wants to hear of a download; none: not that.</summary>
public sealed class DownloadCallbacks
{
    /// <summary>Bytes. No file of ours comes near; one that does would only fill the player's disk.</summary>
    public const long UsualLargest = 8L << 30;

    /// <summary>Bytes after which the download is given up, also when the server hasn't said how many will come.</summary>
    public long Largest { get; init; } = UsualLargest;

    /// <summary>The MD5 digest that the file must have, in lower-case hexadecimal digits; none: any file will do.</summary>
    public string? Digest { get; init; }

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
