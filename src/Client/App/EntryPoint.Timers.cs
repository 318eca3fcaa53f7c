using Client.Timers;

namespace Client.App;

/// <remarks>The timers that the scripts set for the whole game.</remarks>
public sealed partial class EntryPoint
{
    private readonly TimerService _globalTimer = new();

    /// <summary>Ticks in the late frame, once everything has moved.</summary>
    private readonly TimerService _lateGlobalTimer = new();

    /// <param name="interval">Seconds.</param>
    /// <param name="once">Whether the timer ends after its first call.</param>
    /// <param name="callback">The registry reference of a Lua function; the timer releases it.</param>
    /// <param name="argument">The reference of its argument, or <see cref="Lua.LuaRefConst.NoRef"/>.</param>
    /// <param name="late">Whether the call comes in the late frame.</param>
    public int AddTimer(float interval, bool once, int callback, int argument, bool late)
        => (late ? _lateGlobalTimer : _globalTimer).AddTimer(interval, once, callback, argument, TimerKind.FrameTime, speed: 1f);

    public void RemoveTimer(int id)
    {
        _globalTimer.RemoveTimer(id);
        _lateGlobalTimer.RemoveTimer(id);
    }

    public void ResetTimer(int id)
    {
        _globalTimer.ResetTimer(id);
        _lateGlobalTimer.ResetTimer(id);
    }

    /// <remarks>Late timers keep their speed.</remarks>
    public void SetTimerSpeed(int id, float speed) => _globalTimer.SetTimerSpeed(id, speed);
}
