using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Client.Res.Files;

/// <summary>A thread that runs queued work in order, one item at a time. A failing item is logged; the next one runs.</summary>
public sealed class FileLoadWorker
{
    private readonly BlockingCollection<Action> _queue = [];
    private readonly Thread _thread;

    public FileLoadWorker()
    {
        _thread = new(() => { while (RunNext()) { } }) { Name = nameof(FileLoadWorker), IsBackground = true };
        _thread.Start();
    }

    /// <exception cref="ArgumentException">There is no item.</exception>
    public void Enqueue(Action item)
    {
        Require(item);
        if (!_queue.IsAddingCompleted)
            _queue.Add(item);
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
    public void Stop() => _queue.CompleteAdding();

    public void SetPriority(ThreadPriority priority) => _thread.Priority = priority;

    private static void Require(object? argument)
    {
        if (argument is null)
            throw new ArgumentException("param 1 can not be null");
    }

    /// <remarks>A method of its own, so that the waiting thread doesn't hold on to what its last item knew.</remarks>
    /// <returns>False when no more will come.</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private bool RunNext()
    {
        if (!_queue.TryTake(out Action? item, Timeout.Infinite))
            return false;
        Guard.Run(item);
        return true;
    }
}
