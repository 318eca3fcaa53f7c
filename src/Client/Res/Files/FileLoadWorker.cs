using System.Runtime.CompilerServices;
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

    /// <summary>Ends the thread after all that has been queued, which somebody waits for.</summary>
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
        while (true)
        {
            while (RunNext())
            {
            }
            if (_isStopped)
                return;
            _wake.WaitOne();
        }
    }

    /// <remarks>A method of its own, so that the waiting thread doesn't hold on to what its last item knew.</remarks>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private bool RunNext()
    {
        if (TakeNext() is not { } item)
            return false;
        Guard.Run(item);
        return true;
    }

    private Action? TakeNext()
    {
        lock (_queue)
            return _queue.TryDequeue(out Action? item) ? item : null;
    }
}
