using System.Collections.Concurrent;

namespace Client.Core.Threads;

/// <summary>The worker threads of the process. They share one list of tasks and run it first in, first out.</summary>
/// <remarks>A task that wants to run again queues itself once more from inside its run.</remarks>
public static class NetWorkerThread
{
    private static readonly BlockingCollection<Runnable> TaskList = [];
    private static readonly Lock CountLock = new();
    private static int _threadCount;
    private static int _stopCount;

    /// <summary>Workers that run or are about to.</summary>
    public static int GetThreadCount()
    {
        lock (CountLock)
            return _threadCount;
    }

    /// <remarks>
    /// The thread counts from here on, so that a stop that comes before its first step reaches it. It works for whoever
    /// has tasks, also for later worlds than the one that runs now.
    /// </remarks>
    public static void StartThread()
    {
        lock (CountLock)
            Log.Info($"Start thread{++_threadCount}");
        new Thread(WorkerLoop) { IsBackground = true }.UnsafeStart();
    }

    public static void AddTask(Runnable task) => TaskList.Add(task);

    /// <summary>Asks every worker to end after its next task; waiting ones need one to come.</summary>
    public static void StopAll()
    {
        lock (CountLock)
            _stopCount = _threadCount;
    }

    private static void WorkerLoop()
    {
        do
            Guard.Run(static () => TaskList.Take().Run());
        while (!MayStop());
    }

    private static bool MayStop()
    {
        lock (CountLock)
        {
            if (_stopCount == 0)
                return false;
            _stopCount--;
            _threadCount--;
            return true;
        }
    }
}
