using Client.Lua;

namespace Client.Timers;

/// <summary>The timers that the scripts set for the whole game.</summary>
public sealed class GlobalTimers : WorldSystem<GlobalTimers>
{
    private readonly TimerService _frame = new();

    /// <summary>Ticks in the late frame, once everything has moved.</summary>
    private readonly TimerService _late = new();

    /// <summary>Names the object that stands for them in lists of all timers.</summary>
    public void SetOwner(GameObject owner)
    {
        TimerService.RegisterOwner(_frame, owner);
        TimerService.RegisterOwner(_late, owner);
    }

    public void Tick() => _frame.Tick();

    public void LateTick() => _late.Tick();

    /// <param name="interval">Seconds.</param>
    /// <param name="once">Whether the timer ends after its first call.</param>
    /// <param name="callback">The script function; the timer releases it.</param>
    /// <param name="argument">What the function gets.</param>
    /// <param name="late">Whether the call comes in the late frame.</param>
    public int AddTimer(float interval, bool once, LuaReference callback, LuaReference? argument, bool late)
        => (late ? _late : _frame).AddTimer(interval, once, callback, argument, TimerKind.FrameTime, speed: 1f);

    public void RemoveTimer(int id)
    {
        _frame.RemoveTimer(id);
        _late.RemoveTimer(id);
    }

    public void ResetTimer(int id)
    {
        _frame.ResetTimer(id);
        _late.ResetTimer(id);
    }

    /// <remarks>Late timers keep their speed.</remarks>
    public void SetTimerSpeed(int id, float speed) => _frame.SetTimerSpeed(id, speed);
}
