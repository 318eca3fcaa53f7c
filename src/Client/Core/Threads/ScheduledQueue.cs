namespace Client.Core.Threads;

/// <summary>Keeps tasks for some seconds, then hands them to the worker threads. Any thread.</summary>
public sealed class ScheduledQueue : IObserver
{
    private readonly Lock _lock = new();
    private readonly SortedDictionary<long, List<Runnable>> _schedule = [];
    private long _tick;

    public ScheduledQueue() : this(SecondTicker.Instance) { }

    /// <param name="ticker">Each of its notifications counts as a second.</param>
    internal ScheduledQueue(Observable ticker) => ticker.AddObserver(this);

    public static ScheduledQueue Instance => Shared.Queue;

    /// <summary>Has a task run after some seconds; the next tick is the earliest.</summary>
    public void Schedule(Runnable task, long delay)
    {
        lock (_lock)
        {
            long due = delay + _tick;
            if (!_schedule.TryGetValue(due, out List<Runnable>? tasks))
                _schedule.Add(due, tasks = []);
            tasks.Add(task);
        }
    }

    void IObserver.Notify(Observable subject, object? argument)
    {
        lock (_lock)
        {
            _tick++;
            while (_schedule.Count > 0 && _schedule.First() is var (due, tasks) && due <= _tick)
            {
                foreach (Runnable task in tasks)
                    NetWorkerThread.AddTask(task);
                _schedule.Remove(due);
            }
        }
    }

    private static class Shared // made at the first use, not with the first queue of one's own
    {
        public static readonly ScheduledQueue Queue = new();
    }
}
