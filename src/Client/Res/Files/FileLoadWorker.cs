using Engine;

namespace Client.Res.Files;

/// <summary>A thread that runs queued work in order, one item at a time. A failing item is logged; the next one runs.</summary>
public sealed class FileLoadWorker
{
    private readonly Queue<Action> _queue = []; // also its lock
    private readonly AutoResetEvent _wake = new(initialState: false);
    private readonly Thread _thread;
    private volatile bool _isStopped;

    public FileLoadWorker()
    {
        _thread = new(ThreadMain) { Name = nameof(FileLoadWorker), IsBackground = true };
        _thread.Start();
    }

    /// <exception cref="ArgumentException">There is no item.</exception>
    public void Enqueue(Action item)
    {
        Require(item);
        lock (_queue)
            _queue.Enqueue(item);
        _wake.Set();
    }

    /// <summary>Queues work with a result.</summary>
    /// <param name="work">Runs on this thread.</param>
    /// <param name="done">Gets the result, on this thread too.</param>
    /// <param name="error">Gets the exception that the work raised; none: it is logged.</param>
    public void Run<T>(Func<T> work, Action<T>? done, Action<Exception>? error)
    {
        Require(work);
        Enqueue(() =>
        {
            T value;
            try
            {
                value = work();
            }
            catch (Exception failure) when (error is not null)
            {
                error(failure);
                return;
            }
            done?.Invoke(value);
        });
    }

    /// <summary>Ends the thread after the item that it is running.</summary>
    public void Stop()
    {
        _isStopped = true;
        _wake.Set();
    }

    public void SetPriority(ThreadPriority priority) => _thread.Priority = priority;

    private static void Require(object? argument)
    {
        if (argument is null)
            throw new ArgumentException("param 1 can not be null");
    }

    private void ThreadMain()
    {
        while (!_isStopped)
        {
            while (!_isStopped && TakeNext() is { } item)
            {
                try
                {
                    item();
                }
                catch (Exception error)
                {
                    Log.Exception(error);
                }
            }
            _wake.WaitOne();
        }
    }

    private Action? TakeNext()
    {
        lock (_queue)
            return _queue.TryDequeue(out Action? item) ? item : null;
    }
}
