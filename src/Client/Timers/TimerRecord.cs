using Client.Lua;

namespace Client.Timers;

/// <summary>A timer. Times in seconds.</summary>
/// <remarks>Clocks are doubles: after a day and a half a float no longer moves by the time of a short frame.</remarks>
internal sealed class TimerRecord
{
    public required TimerKind kind;

    /// <summary>Unique among all services.</summary>
    public required int id;
    public required float interval;

    /// <summary>Its own clock, used by <see cref="TimerKind.ScaledClock"/>.</summary>
    public required double clock;

    /// <summary>When it fires next, by the clock that it follows.</summary>
    public required double endTime;

    /// <summary>The script's function and its argument.</summary>
    public required LuaReference callback;
    public required LuaReference? argument;
    public required bool once;

    /// <summary>How fast its own clock runs; 1 is as fast as the game's.</summary>
    public required float speed;

    /// <summary>Over, but still in its service's list.</summary>
    public bool isRemoved;
}
