namespace Client.Update.Downloads;

/// <summary>Tells how far a download is, or what has happened to it.</summary>
public sealed class DownloadProgressArgs : EventArgs
{
    /// <param name="total">Bytes of the whole file; -1 when unknown.</param>
    /// <param name="received">Bytes on disk, those of earlier attempts included.</param>
    public DownloadProgressArgs(long total, long received)
    {
        Total = total;
        Received = received;
        Percent = total == 0 ? 0 : (int)(received * 100.0 / total);
    }

    public DownloadProgressArgs(string message) => Message = message;

    public DownloadProgressArgs(int percent, string message)
    {
        Percent = percent;
        Message = message;
    }

    public long Total { get; }

    public long Received { get; }

    public int Percent { get; }

    public string? Message { get; }
}
