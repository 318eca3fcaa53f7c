using System.Collections;

namespace Client.Core.Threads;

/// <summary>Time-slices main-thread work: actions under a budget of time and number for each frame, routines one step a frame.</summary>
/// <remarks>Work may come from any thread. A failing action or routine is logged and dropped; the rest goes on.</remarks>
public sealed class TaskQueue(string? name)
{
    private readonly List<Action> _incomingActions = [];
    private readonly List<Action> _pendingActions = [];
    private readonly List<IEnumerator> _incomingRoutines = [];
    private readonly List<IEnumerator> _runningRoutines = [];
    private TaskQueueRunner? _runner;
    private float _timeLimit;
    private int _countLimit;

    private double _usedTime; // seconds, by the actions since the last action step, nested ones counted once
    private int _actionsRun;
    private double _outerStart;
    private int _depth; // of actions that run other actions through this queue

    /// <summary>Makes the scene object that serves this queue, unless there is one.</summary>
    public void EnsureRunner()
    {
        MainThread.Assert();
        if (_runner.Exists())
            return;
        _runner = new GameObject(name ?? nameof(TaskQueue)) { SurvivesSceneLoads = true }.AddComponent<TaskQueueRunner>();
        _runner.Queue = this;
    }

    /// <summary>Runs an action now if the budget allows it, else in a later frame. Main thread only.</summary>
    public void RunOrQueue(Action action)
    {
        EnsureRunner();
        if (!TryRunNow(action))
            _pendingActions.Add(action);
    }

    /// <summary>Has an action run in a later frame. Any thread.</summary>
    public void AddAction(Action action)
    {
        RequestRunner();
        lock (_incomingActions)
            _incomingActions.Add(action);
    }

    /// <summary>Has a routine advance by one step a frame, whatever it yields. Any thread.</summary>
    public void AddCoroutine(IEnumerator routine)
    {
        RequestRunner();
        lock (_incomingRoutines)
            _incomingRoutines.Add(routine);
    }

    /// <summary>Starts an ordinary engine routine, without budget; what it yields counts. Main thread only.</summary>
    public void StartRoutine(IEnumerator routine)
    {
        EnsureRunner();
        _runner!.StartRoutine(routine);
    }

    /// <summary>Seconds of real time after which a frame starts no further action; 0: no limit.</summary>
    public void SetActionTimeLimit(float seconds) => _timeLimit = seconds;

    /// <summary>The most actions a frame runs; 0: no limit.</summary>
    public void SetActionCountLimit(int count) => _countLimit = count;

    public float GetActionTimeLimit() => _timeLimit;

    public int GetActionCountLimit() => _countLimit;

    /// <summary>Runs waiting actions in order until the budget is used up.</summary>
    internal void StepActions()
    {
        lock (_incomingActions)
        {
            _pendingActions.AddRange(_incomingActions);
            _incomingActions.Clear();
        }
        int done = 0;
        while (done < _pendingActions.Count && TryRunNow(_pendingActions[done]))
            done++;
        _pendingActions.RemoveRange(0, done);
    }

    /// <summary>Advances the routines, then opens the next frame's budget: what they run through this queue belongs to this frame's.</summary>
    internal void StepRoutines(int countLimit)
    {
        lock (_incomingRoutines)
        {
            _runningRoutines.AddRange(_incomingRoutines);
            _incomingRoutines.Clear();
        }
        int end = countLimit > 0 ? Math.Min(countLimit, _runningRoutines.Count) : _runningRoutines.Count;
        int kept = 0;
        for (int i = 0; i < end; i++)
        {
            if (Advance(_runningRoutines[i]))
                _runningRoutines[kept++] = _runningRoutines[i];
        }
        _runningRoutines.RemoveRange(kept, end - kept);
        _usedTime = 0d;
        _actionsRun = 0;
    }

    /// <returns>False when the budget is used up; the action hasn't run then.</returns>
    private bool TryRunNow(Action action)
    {
        bool isTimed = _timeLimit > 0f; // scripts may also set what is no number
        double now = Clock.ExactRealTime;
        if (isTimed)
        {
            double used = _depth == 0 ? _usedTime : _usedTime + now - _outerStart;
            if (used >= _timeLimit)
                return false;
        }
        if (_countLimit >= 1 && _actionsRun >= _countLimit)
            return false;

        if (_depth == 0)
            _outerStart = now;
        _actionsRun++;
        _depth++;
        Guard.Run(action, name);
        _depth--;
        if (isTimed && _depth == 0)
            _usedTime += Clock.ExactRealTime - now;
        return true;
    }

    /// <returns>Whether the routine has further steps.</returns>
    private bool Advance(IEnumerator routine)
    {
        try
        {
            if (routine.MoveNext())
                return true;
        }
        catch (Exception error)
        {
            Log.Exception(error, name);
        }
        (routine as IDisposable)?.Dispose();
        return false;
    }

    /// <summary>Only the main thread can make scene objects, so another one asks it to.</summary>
    private void RequestRunner()
    {
        if (MainThread.IsCurrent)
            EnsureRunner();
        else if (!_runner.Exists())
            MainThread.Post(EnsureRunner);
    }
}
