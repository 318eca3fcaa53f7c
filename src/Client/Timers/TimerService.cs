using Client.Lua;
using Client.Settings;
using Engine;

namespace Client.Timers;

/// <summary>Timers that call script functions. Runs when its owner ticks it. Main thread only.</summary>
/// <remarks>
/// A callback may add and remove timers or clear the service: adding and removing count from the end of the tick, clearing
/// ends the tick.
/// </remarks>
public sealed partial class TimerService
{
    private static int _nextId = 1;

    private readonly List<TimerRecord> _timers = [];
    private readonly List<TimerRecord> _pendingAdds = [];
    private readonly List<int> _pendingRemovals = [];
    private bool _isTicking;
    private bool _isClearing;

    /// <summary>Adds a timer, which owns both references from now on.</summary>
    /// <param name="interval">Seconds.</param>
    /// <param name="once">Whether it ends when it has fired.</param>
    /// <param name="callbackRef">The script function.</param>
    /// <param name="argRef">What the function gets; <see cref="LuaRefConst.NoRef"/> for nil.</param>
    /// <param name="kind">The clock that it follows.</param>
    /// <param name="speed">How fast a clock of its own runs.</param>
    /// <returns>The timer's id.</returns>
    public int AddTimer(float interval, bool once, int callbackRef, int argRef, TimerKind kind, float speed)
    {
        if (callbackRef < 0)
        {
            if (LuaStateHolder.state is { } state)
                LuaNativeApi.Unref(state.GetL(), argRef);
            throw new LuaException("AddTimer, cb is wrong");
        }
        double now = Clock.ExactTime;
        TimerRecord timer = new()
        {
            kind = kind,
            id = _nextId++,
            interval = interval,
            clock = now,
            endTime = now + interval,
            callbackRef = callbackRef,
            argRef = argRef,
            once = once,
            speed = speed,
        };
        if (_isTicking)
            _pendingAdds.Add(timer);
        else
        {
            _timers.Add(timer);
            TotalCount++;
        }
        return timer.id;
    }

    public void RemoveTimer(int id)
    {
        if (_isTicking)
            _pendingRemovals.Add(id);
        else if (IndexOf(id) is >= 0 and int index)
            RemoveAt(index);
    }

    /// <summary>Lets a timer wait for its whole interval again.</summary>
    public void ResetTimer(int id) => Change(id, timer => timer with { endTime = Clock.ExactTime + timer.interval });

    public void SetTimerSpeed(int id, float speed) => Change(id, timer => timer with { speed = speed });

    /// <summary>Fires what is due, in the order of adding; each timer once at most.</summary>
    /// <param name="owner">What the timers belong to; once it is destroyed, none fires any more.</param>
    public void Tick(EngineObject? owner = null)
    {
        if (_timers.Count == 0 || _isTicking)
            return;
        _isTicking = true;
        try
        {
            float seconds = ClientHost.DeltaTime;
            for (int i = 0; i < _timers.Count && !_isClearing && (owner is null || owner.Exists());)
                i = Examine(i, seconds);
        }
        finally
        {
            EndTick();
        }
    }

    /// <summary>Removes every timer.</summary>
    public void Clear()
    {
        _pendingAdds.ForEach(Release);
        _pendingAdds.Clear();
        _pendingRemovals.Clear();
        if (_isTicking)
            _isClearing = true; // the tick removes the timers once its callback is over
        else
            RemoveAll();
    }

    /// <returns>The index of the next timer.</returns>
    private int Examine(int index, float seconds)
    {
        TimerRecord timer = _timers[index];
        double now = ClientHost.CurTime;
        if (timer.kind == TimerKind.ScaledClock)
        {
            now = timer.clock;
            timer.clock += seconds * timer.speed;
            _timers[index] = timer;
        }
        if (timer.endTime > now)
            return index + 1;
        Fire(timer);
        if (_isClearing)
            return index;
        if (timer.once)
        {
            RemoveAt(index);
            return index;
        }
        _timers[index] = timer with { endTime = now + timer.interval };
        return index + 1;
    }

    private static void Fire(in TimerRecord timer)
    {
        LuaState state = LuaStateHolder.state!;
        nint L = state.GetL();
        LuaNativeApi.GetRef(L, timer.callbackRef);
        using ScriptAnswer answer = ScriptFunction.RunTop(state, L, results: 0, [ScriptValue.Kept(timer.argRef)]);
    }

    private static void Release(TimerRecord timer)
    {
        if (LuaStateHolder.state is not { } state)
            return;
        LuaNativeApi.Unref(state.GetL(), timer.callbackRef);
        LuaNativeApi.Unref(state.GetL(), timer.argRef);
    }

    private void EndTick()
    {
        _isTicking = false;
        if (_isClearing)
        {
            _isClearing = false;
            RemoveAll();
        }
        _timers.AddRange(_pendingAdds);
        TotalCount += _pendingAdds.Count;
        _pendingAdds.Clear();
        foreach (int id in _pendingRemovals)
            RemoveTimer(id);
        _pendingRemovals.Clear();
    }

    /// <summary>Changes a timer, also one that was added in the tick under way.</summary>
    private void Change(int id, Func<TimerRecord, TimerRecord> change)
    {
        List<TimerRecord> timers = IndexOf(id) >= 0 ? _timers : _pendingAdds;
        int index = timers.FindIndex(timer => timer.id == id);
        if (index >= 0)
            timers[index] = change(timers[index]);
    }

    private int IndexOf(int id) => _timers.FindIndex(timer => timer.id == id);

    private void RemoveAt(int index)
    {
        Release(_timers[index]);
        _timers.RemoveAt(index);
        TotalCount--;
    }

    private void RemoveAll()
    {
        _timers.ForEach(Release);
        TotalCount -= _timers.Count;
        _timers.Clear();
    }
}
