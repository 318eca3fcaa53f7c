using System.Text;
using Client.Core;
using Client.Lua;

namespace Client.Timers;

/// <summary>Timers that call script functions. Runs when its owner ticks it. Main thread only.</summary>
/// <remarks>
/// A callback may add and remove timers or clear the service: adding and removing count from the end of the tick, clearing
/// ends the tick.
/// </remarks>
public sealed class TimerService
{
    private readonly TimerServices _all = World.Current.System<TimerServices>();
    private readonly List<TimerRecord> _timers = []; // in the order of adding; some may have been removed
    private readonly Dictionary<int, TimerRecord> _byId = []; // only those that haven't
    private readonly List<int> _pendingRemovals = [];
    private bool _isTicking;

    /// <summary>The timers of all services.</summary>
    public static int TotalCount => World.Current.System<TimerServices>().TotalCount;

    public static void RegisterOwner(TimerService service, GameObject owner) => service._all.Owners[service] = owner;

    public static void UnregisterOwner(TimerService service) => service._all.Owners.Remove(service);

    /// <summary>A line for each timer below the path of its owner, then the functions that several timers call: for people who look for one that was never removed.</summary>
    public static string GetAllTimerDebugInfo()
    {
        StringBuilder text = new();
        Dictionary<string, int> callbacks = [];
        foreach ((TimerService service, GameObject owner) in World.Current.System<TimerServices>().Owners)
        {
            if (!owner.Exists())
                continue;
            text.Append($"{HierarchyText.GetPath(owner)}: \n");
            foreach (TimerRecord timer in service._timers.Where(static timer => !timer.isRemoved))
            {
                string callback = LuaStateHolder.state!.GetFunctionInfo(timer.callback.Ref);
                callbacks[callback] = callbacks.GetValueOrDefault(callback) + 1;
                text.Append($"  id: {timer.id}, ttl: {timer.interval}, end_time: {timer.endTime}, once: {timer.once}, cb: {callback}\n");
            }
        }
        text.Append("------------------------------\n-- duplicated callbacks: \n");
        foreach ((string callback, int count) in callbacks.Where(pair => pair.Value > 1))
            text.Append($"  {callback} = {count}\n");
        return text.ToString();
    }

    /// <summary>Adds a timer, which owns the function and its argument from now on.</summary>
    /// <param name="interval">Seconds.</param>
    /// <param name="once">Whether it ends when it has fired.</param>
    /// <param name="callback">The script function, or another value that can be called.</param>
    /// <param name="argument">What the function gets.</param>
    /// <param name="kind">The clock that it follows.</param>
    /// <param name="speed">How fast a clock of its own runs.</param>
    /// <returns>The timer's id.</returns>
    public int AddTimer(float interval, bool once, LuaReference callback, LuaReference? argument, TimerKind kind, float speed)
    {
        double now = Clock.ExactTime;
        TimerRecord timer = new()
        {
            kind = kind,
            id = ++_all.LastId,
            interval = interval,
            clock = now,
            endTime = now + interval,
            callback = callback,
            argument = argument,
            once = once,
            speed = speed,
        };
        _byId.Add(timer.id, timer);
        _timers.Add(timer);
        _all.TotalCount++;
        return timer.id;
    }

    public void RemoveTimer(int id)
    {
        if (_isTicking)
        {
            _pendingRemovals.Add(id);
            return;
        }
        Remove(id);
        CloseGaps();
    }

    /// <summary>Lets a timer wait for its whole interval again.</summary>
    public void ResetTimer(int id)
    {
        if (_byId.TryGetValue(id, out TimerRecord? timer))
            timer.endTime = (timer.kind == TimerKind.ScaledClock ? timer.clock : Clock.ExactTime) + timer.interval;
    }

    public void SetTimerSpeed(int id, float speed) => _byId.GetValueOrDefault(id)?.speed = speed;

    /// <summary>Fires what is due, in the order of adding; each timer once at most.</summary>
    /// <param name="owner">What the timers belong to; once it is destroyed, none fires any more.</param>
    public void Tick(EngineObject? owner = null)
    {
        if (_timers.Count == 0 || _isTicking)
            return;
        _isTicking = true;
        try
        {
            float seconds = GameTime.FrameTime;
            int count = _timers.Count; // those that are added meanwhile wait for the next tick
            for (int i = 0; i < count && (owner is null || owner.Exists()); i++)
                Examine(_timers[i], seconds);
        }
        finally
        {
            _isTicking = false;
            foreach (int id in _pendingRemovals)
                Remove(id);
            _pendingRemovals.Clear();
            CloseGaps();
        }
    }

    /// <summary>Removes every timer.</summary>
    public void Clear()
    {
        foreach (int id in _byId.Keys)
            Remove(id);
        if (!_isTicking)
            CloseGaps();
    }

    private void Examine(TimerRecord timer, float seconds)
    {
        if (timer.isRemoved)
            return;
        double now = GameTime.Now;
        if (timer.kind == TimerKind.ScaledClock)
        {
            now = timer.clock;
            timer.clock += seconds * timer.speed;
        }
        if (timer.endTime > now)
            return;
        float speed = timer.speed;
        timer.callback.Call(timer.argument);
        if (timer.once)
            Remove(timer.id);
        else
            (timer.endTime, timer.speed) = (now + timer.interval, speed); // what its own callback has changed doesn't count
    }

    private void Remove(int id)
    {
        if (!_byId.Remove(id, out TimerRecord? timer))
            return;
        timer.isRemoved = true;
        timer.callback.Release();
        timer.argument?.Release();
        _all.TotalCount--;
    }

    /// <summary>Drops removed timers from the list once they are half of it: dropping each by itself would take ever longer.</summary>
    private void CloseGaps()
    {
        if (_byId.Count * 2 <= _timers.Count)
            _timers.RemoveAll(static timer => timer.isRemoved);
    }
}
