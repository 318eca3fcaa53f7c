namespace Client.Update.Downloads;

/// <summary>Tells how a task of the download queue has ended.</summary>
public sealed class TaskFinishedEventArgs(DownloadTaskInfo info) : EventArgs
{
    public DownloadTaskInfo Info { get; } = info;
}
