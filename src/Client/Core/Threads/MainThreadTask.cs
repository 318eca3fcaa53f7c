using System.Collections;

namespace Client.Core.Threads;

/// <summary>Hands work from any thread to the main thread, which starts it in its next frame.</summary>
public sealed class MainThreadTask : ScriptComponent
{
    private const string HostName = "MainThreadTask";

    /// <summary>Milliseconds between two looks of a waiting thread.</summary>
    private const int WaitStep = 20;

    private static Tasks Running => World.Current.System<Tasks>();

    /// <summary>Makes the scene object that runs the tasks from now on; it outlives scene loads.</summary>
    public static void Init() => new GameObject(HostName) { SurvivesSceneLoads = true }.AddComponent<MainThreadTask>();

    /// <summary>Ends the service: waiting threads go on at once, tasks that haven't started never will.</summary>
    public static void Release() => GameObject.Find(HostName)?.Destroy();

    /// <summary>Queues a routine; it may yield whatever an engine routine may.</summary>
    public static void RunAsync(IEnumerator routine)
    {
        ArgumentNullException.ThrowIfNull(routine);
        MainThread.Post(() => Start(routine, null));
    }

    public static void RunAsync(Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        RunAsync(ActionRoutine(action));
    }

    /// <summary>Queues an action and blocks the calling thread until it has run.</summary>
    /// <param name="cancel">Ends the waiting when set; the action still runs.</param>
    /// <remarks>Results come back through what the action captures. On the main thread it runs inside the call.</remarks>
    public static void RunUntilFinish(Action action, DoneFlag? cancel = null)
    {
        ArgumentNullException.ThrowIfNull(action);
        RunUntilFinish(ActionRoutine(action), cancel);
    }

    /// <summary>Queues a routine and blocks the calling thread until its last step is done.</summary>
    /// <param name="cancel">Ends the waiting when set; the routine still runs to its end.</param>
    /// <exception cref="InvalidOperationException">
    /// The main thread called, and the routine wants to wait for a frame, which can't come before this call is over.
    /// </exception>
    public static void RunUntilFinish(IEnumerator routine, DoneFlag? cancel = null)
    {
        ArgumentNullException.ThrowIfNull(routine);
        if (MainThread.IsCurrent)
        {
            RunInline(routine);
            return;
        }
        DoneFlag done = new();
        MainThread.Post(() => Start(CompletionRoutine(routine, done), done), held: done);
        while (cancel is not { IsSet: true } && !done.IsSet)
            Thread.Sleep(WaitStep);
    }

    public override void OnEnable()
    {
        Tasks tasks = Running;
        (tasks.Host, tasks.HasEnded) = (this, false);
        while (tasks.Waiting.TryDequeue(out var task))
            MainThread.Post(() => Start(task.Routine, task.Done), task.Done);
    }

    public override void OnDisable() => (Running.Host, Running.HasEnded) = (null, true);

    /// <param name="routine">The task.</param>
    /// <param name="done">Tells the thread that waits for it; none: nobody does.</param>
    private static void Start(IEnumerator routine, DoneFlag? done)
    {
        if (Running.Host is { } host)
        {
            host.StartRoutine(routine);
            return;
        }
        Running.Waiting.Enqueue((routine, done));
        if (Running.HasEnded)
            done?.Set();
    }

    private static IEnumerator ActionRoutine(Action action)
    {
        action();
        yield break;
    }

    /// <summary>Passes a routine's steps on and sets the flag when it ends, fails or is stopped.</summary>
    private static IEnumerator CompletionRoutine(IEnumerator routine, DoneFlag done)
    {
        try
        {
            while (routine.MoveNext())
                yield return routine.Current;
        }
        finally
        {
            done.Set();
            (routine as IDisposable)?.Dispose();
        }
    }

    private static void RunInline(IEnumerator routine)
    {
        bool wantsToWait = false;
        Guard.Run(() => wantsToWait = routine.MoveNext()); // as for a queued task: the log has an error, the caller goes on
        (routine as IDisposable)?.Dispose();
        if (wantsToWait)
            throw new InvalidOperationException("the main thread can't wait for a routine that needs further frames");
    }

    /// <summary>A signal from one thread to another that something is over. Once set, it stays set.</summary>
    public sealed class DoneFlag : IDisposable
    {
        private volatile int _value;

        public bool IsSet => _value != 0;

        public void Set() => _value = 1;

        /// <summary>The world has ended before the work began.</summary>
        void IDisposable.Dispose() => Set();
    }

    private sealed class Tasks : WorldSystem
    {
        /// <summary>Those that came while nobody was there to run them.</summary>
        public readonly Queue<(IEnumerator Routine, DoneFlag? Done)> Waiting = new();
        public MainThreadTask? Host;
        public bool HasEnded; // rather than not begun

        public override void ShutDown()
        {
            foreach ((_, DoneFlag? done) in Waiting)
                done?.Set();
        }
    }
}
