namespace Client.Update.Downloads;

/// <summary>Where a task of the download queue stands. Scripts see the numbers.</summary>
public enum DownloadState
{
    Idle = 0,
    Queued = 1,
    Downloading = 2,

    /// <summary>The file has passed its checksum.</summary>
    Completed = 3,

    Failed = 4,
}
