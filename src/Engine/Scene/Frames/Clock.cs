namespace Engine.Scene.Frames;

/// <summary>The clocks of the running world. Game time follows the time scale and stands still during a frame.</summary>
[ForScripts]
public static class Clock
{
    /// <summary>Seconds of game time since the start.</summary>
    public static float Time => (float)ExactTime;

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float FrameTime => Now.FrameTime;

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static float UnscaledTime => (float)Now.UnscaledTime;

    /// <summary>Seconds since the last frame, whatever the time scale.</summary>
    public static float UnscaledFrameTime => Now.UnscaledFrameTime;

    /// <summary>Seconds of game time since the scene was loaded.</summary>
    public static float TimeSinceSceneLoad => (float)(Now.Time - Now.SceneStart);

    /// <summary>Real seconds since the start, read at the moment of the call.</summary>
    public static float RealTime => (float)ExactRealTime;

    /// <summary>The same without the rounding of a float, which hides milliseconds after some hours.</summary>
    [NotForScripts]
    public static double ExactRealTime => Now.RealTime;

    public static int FrameCount => Now.FrameCount;

    /// <summary>How fast game time runs: 0 stands still, 1 is normal.</summary>
    public static float TimeScale { get => Now.TimeScale; set => Now.TimeScale = Math.Clamp(value, 0f, 100f); }

    /// <summary>Seconds of game time from one fixed step to the next.</summary>
    public static float FixedStep { get => Now.FixedStep; set => Now.FixedStep = Math.Clamp(value, 0.0001f, 10f); }

    /// <summary>Game time without the rounding of a float, which shows after some hours.</summary>
    [NotForScripts]
    public static double ExactTime => Now.Time;

    private static WorldClock Now => World.Current.Clock;

    /// <summary>Takes the running world's real time from elsewhere; for tests, which don't wait.</summary>
    [NotForScripts]
    public static void UseSource(TimeProvider source) => Now.UseSource(source);
}
