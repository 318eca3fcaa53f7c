namespace Client.Update.Downloads;

/// <summary>The download queue's own record of a task; only used under the queue's lock.</summary>
internal sealed class DownloadTaskEntry(DownloadTaskInfo info)
{
    public DownloadTaskInfo Info { get; private set; } = info;

    /// <summary>Changes when the task is stopped, so that a transfer still under way knows that it isn't wanted any more.</summary>
    public int Attempt { get; private set; }

    /// <summary>What went wrong last.</summary>
    public DownloadError Error { get; private set; }

    public void SetUrl(string url) => Info = Info with { url = url };

    public void SetState(DownloadState state) => Info = Info with { status = state };

    public void SetProgress(long total, long received) => Info = Info with { totalSize = total, finishedSize = received };

    public void Stop()
    {
        Attempt++;
        SetState(DownloadState.Idle);
    }

    public void Fail(DownloadError error)
    {
        Error = error;
        SetState(DownloadState.Failed);
    }
}
