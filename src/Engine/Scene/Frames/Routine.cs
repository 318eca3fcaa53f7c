using System.Collections;

namespace Engine.Scene.Frames;

/// <summary>A coroutine: a method that runs in steps over several frames, on behalf of a component.</summary>
[ForScripts]
public sealed class Routine : IOperation
{
    private readonly RoutineScheduler _scheduler;
    private readonly Stack<IEnumerator> _steps = new();
    private IOperation? _operation;
    private List<Routine>? _waiters;
    private double _resumeTime;
    private int _steppedInFrame;
    private bool _isStepping;

    internal Routine(RoutineScheduler scheduler, ScriptComponent owner, IEnumerator steps)
    {
        _scheduler = scheduler;
        Owner = owner;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    /// <summary>What one of its steps has thrown, which ended it (and is logged); none when all went well.</summary>
    [NotForScripts]
    public Exception? Error { get; private set; }

    internal ScriptComponent Owner { get; }

    internal bool WaitsForFrameEnd { get; private set; }

    /// <summary>Ends the routine where it stands. Harmless when it is over.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        _waiters = null; // whoever waited for a stopped routine waits for ever
        if (!_isStepping)
            DisposeSteps();
    }

    /// <remarks>A routine that began in this frame's start or frame calls goes on in the next frame, not in this one.</remarks>
    internal bool IsDue(double gameTime)
        => !IsDone
            && (WaitsForFrameEnd || Clock.FrameCount != _steppedInFrame)
            && gameTime >= _resumeTime
            && (_operation is null || (_operation is not Routine && _operation.IsDone));

    /// <summary>Runs up to the next wait.</summary>
    internal void Step()
    {
        _operation = null;
        WaitsForFrameEnd = false;
        _resumeTime = 0;
        _steppedInFrame = Clock.FrameCount;
        _isStepping = true;
        try
        {
            while (!IsDone && !RunToNextYield())
            {
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, Owner);
            Error = error;
            IsDone = true;
        }
        _isStepping = false;
        if (!IsDone)
            return;
        DisposeSteps();
        List<Routine>? waiters = _waiters;
        _waiters = null;
        foreach (Routine waiter in waiters ?? [])
        {
            if (!waiter.IsDone)
                waiter.Step();
        }
    }

    /// <returns>Whether there is something to wait for.</returns>
    private bool RunToNextYield()
    {
        IEnumerator steps = _steps.Peek();
        if (!steps.MoveNext())
        {
            (steps as IDisposable)?.Dispose();
            _steps.Pop();
            IsDone |= _steps.Count == 0; // its last words may have been to stop it
            return IsDone;
        }
        switch (steps.Current)
        {
            case Wait wait:
                WaitsForFrameEnd = wait == Wait.FrameEnd;
                _resumeTime = WaitsForFrameEnd ? 0 : _scheduler.GameTime + wait.GameSeconds;
                return true;
            case Routine { IsDone: true }:
                return false;
            case Routine other:
                (other._waiters ??= []).Add(this);
                _operation = other;
                return true;
            case IOperation operation:
                _operation = operation;
                return true;
            case IEnumerator inner:
                _steps.Push(inner);
                return false;
            default:
                return true;
        }
    }

    private void DisposeSteps()
    {
        while (_steps.TryPop(out IEnumerator? steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error, Owner);
            }
        }
    }
}
