namespace Client.Update.Downloads;

public static class DownloadStateUtil
{
    /// <summary>Whether a task may be started.</summary>
    public static bool IsIdleOrDone(DownloadState state) => state is DownloadState.Idle or DownloadState.Failed;

    /// <summary>Whether a task may be stopped.</summary>
    public static bool IsRunning(DownloadState state) => state is DownloadState.Queued or DownloadState.Downloading;

    /// <summary>Whether a task has an error that can be read.</summary>
    public static bool IsDone(DownloadState state) => state is DownloadState.Failed;
}
