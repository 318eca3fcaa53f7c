namespace Client.Timers;

/// <summary>The clock that a timer follows.</summary>
public enum TimerKind
{
    /// <summary>The game's.</summary>
    FrameTime = 0,

    /// <summary>One of its own, which runs at the timer's speed.</summary>
    ScaledClock = 1,
}
