namespace Engine.Scene.Frames;

/// <summary>The clocks of the running world. Game time follows the time scale and stands still during a frame.</summary>
[ForScripts]
public static class Clock
{
    private static TimeProvider _source = TimeProvider.System;
    private static long _startTicks = _source.GetTimestamp();
    private static double _unscaledTime;
    private static double _sceneStart;

    /// <summary>Seconds of game time since the start.</summary>
    public static float Time => (float)ExactTime;

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float FrameTime { get; private set; }

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static float UnscaledTime => (float)_unscaledTime;

    /// <summary>Seconds since the last frame, whatever the time scale.</summary>
    public static float UnscaledFrameTime { get; private set; }

    /// <summary>Seconds of game time since the scene was loaded.</summary>
    public static float TimeSinceSceneLoad => (float)(ExactTime - _sceneStart);

    /// <summary>Real seconds since the start, read at the moment of the call.</summary>
    public static float RealTime => (float)ExactRealTime;

    /// <summary>The same without the rounding of a float, which hides milliseconds after some hours.</summary>
    [NotForScripts]
    public static double ExactRealTime => _source.GetElapsedTime(_startTicks).TotalSeconds;

    public static int FrameCount { get; private set; }

    /// <summary>How fast game time runs: 0 stands still, 1 is normal.</summary>
    public static float TimeScale { get; set => field = Math.Clamp(value, 0f, 100f); } = 1f;

    /// <summary>Seconds of game time from one fixed step to the next.</summary>
    public static float FixedStep { get; set => field = Math.Clamp(value, 0.0001f, 10f); } = 0.02f;

    /// <summary>Game time without the rounding of a float, which shows after some hours.</summary>
    [NotForScripts]
    public static double ExactTime { get; private set; }

    /// <summary>Takes real time from elsewhere; for tests, which don't wait.</summary>
    [NotForScripts]
    public static void UseSource(TimeProvider source)
    {
        _source = source;
        _startTicks = source.GetTimestamp();
    }

    internal static void Reset()
    {
        _unscaledTime = _sceneStart = ExactTime = 0;
        FrameTime = UnscaledFrameTime = 0f;
        FrameCount = 0;
        TimeScale = 1f;
        FixedStep = 0.02f;
        _startTicks = _source.GetTimestamp();
    }

    internal static void Advance(float seconds)
    {
        UnscaledFrameTime = Math.Max(seconds, 0f);
        FrameTime = UnscaledFrameTime * TimeScale;
        _unscaledTime += UnscaledFrameTime;
        ExactTime += FrameTime;
        FrameCount++;
    }

    internal static void NoteSceneLoad() => _sceneStart = ExactTime;
}
