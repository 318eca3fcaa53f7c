namespace Client.Timers;

/// <summary>The time of the game's frame. Stands still while the game's tick is off.</summary>
public static class GameTime
{
    /// <summary>Seconds since the start, at the start of the frame.</summary>
    public static double Now { get; private set; }

    /// <summary>Seconds that the last frame took.</summary>
    public static float FrameTime { get; private set; }

    /// <summary>Goes on to the next frame, which the game does once in each.</summary>
    public static void Set(double now, float frameTime) => (Now, FrameTime) = (now, frameTime);
}
