namespace Client.Timers;

/// <summary>The time of the game's frame. Stands still while the game's tick is off.</summary>
public sealed class GameTime : WorldSystem
{
    private double _now;
    private float _frameTime;

    /// <summary>Seconds since the start, at the start of the frame.</summary>
    public static double Now => Running._now;

    /// <summary>Seconds that the last frame took.</summary>
    public static float FrameTime => Running._frameTime;

    private static GameTime Running => World.Current.System<GameTime>();

    /// <summary>Goes on to the next frame, which the game does once in each.</summary>
    public static void Set(double now, float frameTime) => (Running._now, Running._frameTime) = (now, frameTime);
}
