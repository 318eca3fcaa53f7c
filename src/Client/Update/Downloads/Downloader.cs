using Client.Core;

namespace Client.Update.Downloads;

/// <summary>Downloads files one after another on a thread of its own, and checks them.</summary>
/// <remarks>A file is known by its MD5 digest, which is also its name on disk. All members work from any thread.</remarks>
public sealed class Downloader : IDisposable
{
    /// <summary>Milliseconds that a server may take to answer.</summary>
    private const int AnswerTimeout = 30_000;

    private readonly string _directory;
    private readonly Lock _lock = new(); // for all that follows, and what is in it
    private readonly Dictionary<string, DownloadTaskEntry> _tasks = [];
    private Task _last = Task.CompletedTask; // each waits for the one before
    private (DownloadTaskEntry Task, DownloadFileSaver Saver)? _running;

    /// <param name="directory">Gets the files; made when the first one comes.</param>
    public Downloader(string directory) => _directory = directory;

    /// <summary>After a task has ended, well or badly; not after a stop. Runs on the queue's thread.</summary>
    public event EventHandler<TaskFinishedEventArgs>? TaskFinished;

    /// <summary>Whether a text is a digest as tasks are known by.</summary>
    public static bool IsDigest(string text) => text.Length == 32 && text.All(char.IsAsciiHexDigitLower);

    /// <returns>32 lower-case hexadecimal digits; empty when the file can't be read.</returns>
    public static string ComputeMd5(string path, out long length)
    {
        length = 0;
        try
        {
            using FileStream file = File.OpenRead(path);
            string digest = Convert.ToHexStringLower(DigestState.Create().ComputeHash(file));
            length = file.Length;
            return digest;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be checked: {error.Message}");
            return "";
        }
    }

    /// <summary>Makes a file known, or tells where it is now. A download under way stays as it is.</summary>
    public DownloadTaskInfo AddTask(string md5, string url)
    {
        if (!IsDigest(md5)) // it becomes a file name
            throw new ArgumentException($"\"{md5}\" is no digest", nameof(md5));
        lock (_lock)
        {
            if (!_tasks.TryGetValue(md5, out DownloadTaskEntry? task))
                _tasks.Add(md5, task = new(new(md5, url, Path.Join(_directory, md5), DownloadState.Idle, 0, 0)));
            else if (!DownloadStateUtil.IsRunning(task.Info.status))
                task.SetUrl(url);
            return task.Info;
        }
    }

    /// <summary>Queues a download that hasn't begun or has failed. It goes on where it was interrupted.</summary>
    /// <returns>False for a download in any other state, and for an unknown one.</returns>
    public bool StartTask(string md5)
    {
        lock (_lock)
        {
            if (!_tasks.TryGetValue(md5, out DownloadTaskEntry? task) || !DownloadStateUtil.IsIdleOrDone(task.Info.status))
                return false;
            task.SetState(DownloadState.Queued);
            int attempt = task.Attempt;
            _last = _last.ContinueWith(_ => Run(task, attempt), CancellationToken.None, TaskContinuationOptions.LongRunning, TaskScheduler.Default);
            return true;
        }
    }

    /// <summary>Takes a download back. What has arrived stays for the next start.</summary>
    /// <returns>False when it neither waits nor runs.</returns>
    public bool StopTask(string md5)
    {
        lock (_lock)
        {
            if (!_tasks.TryGetValue(md5, out DownloadTaskEntry? task) || !DownloadStateUtil.IsRunning(task.Info.status))
                return false;
            Stop(task);
            return true;
        }
    }

    /// <summary>Lets a finished download be started again, for when its file is gone.</summary>
    public void ResetTask(string md5)
    {
        lock (_lock)
        {
            if (_tasks.TryGetValue(md5, out DownloadTaskEntry? task) && task.Info.status == DownloadState.Completed)
                task.SetState(DownloadState.Idle);
        }
    }

    public bool GetTaskInfo(string md5, out DownloadTaskInfo info)
    {
        lock (_lock)
        {
            bool isKnown = _tasks.TryGetValue(md5, out DownloadTaskEntry? task);
            info = task?.Info ?? default;
            return isKnown;
        }
    }

    /// <summary>Says why a task has failed; false when it hasn't.</summary>
    /// <param name="md5">The task.</param>
    /// <param name="kind">What was at fault.</param>
    /// <param name="webStatus">A <see cref="System.Net.WebExceptionStatus"/> when the network was, else 0.</param>
    /// <param name="message">For developers.</param>
    public bool GetTaskError(string md5, out DownloadErrorKind kind, out int webStatus, out string? message)
    {
        lock (_lock)
        {
            bool hasFailed = _tasks.TryGetValue(md5, out DownloadTaskEntry? task) && DownloadStateUtil.IsDone(task.Info.status);
            (kind, webStatus, message) = hasFailed ? task!.Error : default;
            return hasFailed;
        }
    }

    /// <summary>All tasks as they are when the first one is looked at.</summary>
    public IEnumerable<DownloadTaskInfo> GetTasks()
    {
        DownloadTaskInfo[] tasks;
        lock (_lock)
            tasks = [.. _tasks.Values.Select(task => task.Info)];
        foreach (DownloadTaskInfo task in tasks)
            yield return task;
    }

    /// <summary>Forgets all tasks, and ends a transfer under way.</summary>
    public void Dispose()
    {
        DownloadFileSaver? running;
        lock (_lock)
        {
            running = _running?.Saver;
            foreach (DownloadTaskEntry task in _tasks.Values.Where(task => DownloadStateUtil.IsRunning(task.Info.status)))
                Stop(task);
            _tasks.Clear();
        }
        running?.End();
    }

    private void Stop(DownloadTaskEntry task)
    {
        task.Stop();
        if (_running?.Task == task)
            _running.Value.Saver.Cancel();
    }

    /// <summary>Downloads a file, unless it was taken back before its turn.</summary>
    private void Run(DownloadTaskEntry task, int attempt)
    {
        DownloadFileSaver saver = new() { Timeout = AnswerTimeout };
        DownloadTaskInfo info;
        lock (_lock)
        {
            if (task.Attempt != attempt)
                return;
            task.SetState(DownloadState.Downloading);
            (info, _running) = (task.Info, (task, saver));
        }
        saver.Progress += (_, progress) =>
        {
            lock (_lock)
            {
                if (task.Attempt == attempt)
                    task.SetProgress(progress.Total, progress.Received);
            }
        };
        DownloadError error = default;
        try
        {
            saver.SaveChecked(info.url, info.localPath, info.md5);
        }
        catch (Exception fault) // whatever it is: the next task has its turn all the same
        {
            error = DownloadError.Of(fault);
        }
        lock (_lock)
        {
            _running = null;
            if (task.Attempt != attempt)
                return; // nobody waits for it any more
            if (error.Kind == DownloadErrorKind.None)
            {
                task.SetState(DownloadState.Completed);
                task.SetProgress(saver.CheckedLength, saver.CheckedLength);
            }
            else
                task.Fail(error);
            info = task.Info;
        }
        if (error.Kind != DownloadErrorKind.None)
            Log.Warning($"{info.url} can't be downloaded: {error.Message}");
        Guard.Run(() => TaskFinished?.Invoke(this, new(info)));
    }
}
