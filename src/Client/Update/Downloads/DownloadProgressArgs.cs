namespace Client.Update.Downloads;

/// <summary>Tells how far a download is, or what has happened to it.</summary>
public sealed class DownloadProgressArgs(int percent, string? message) : EventArgs
{
    /// <param name="total">Bytes of the whole file; -1 when unknown.</param>
    /// <param name="received">Bytes on disk, those of earlier attempts included.</param>
    public DownloadProgressArgs(long total, long received) : this(total == 0 ? 0 : (int)(received * 100.0 / total), message: null)
        => (Total, Received) = (total, received);

    public DownloadProgressArgs(string message) : this(percent: 0, message) { }

    public long Total { get; }

    public long Received { get; }

    public int Percent => percent;

    public string? Message => message;
}
