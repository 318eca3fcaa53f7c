/*
 * Adds up frame lengths into scaled and unscaled totals that change only in Advance, whereas
 * RealTime is measured from the source at each reading.
 */
namespace Engine.Scene.Frames;

/// <summary>What <see cref="Clock"/> shows: the time of one world, in seconds.</summary>
internal sealed class WorldClock
{
    public float FrameTime, UnscaledFrameTime;
    public double Time, UnscaledTime, SceneStart;
    public float TimeScale = 1f, FixedStep = 0.02f;
    public int FrameCount;

    private TimeProvider _source = TimeProvider.System;
    private long _start = TimeProvider.System.GetTimestamp();

    public double RealTime => _source.GetElapsedTime(_start).TotalSeconds;

    public void UseSource(TimeProvider source)
    {
        _source = source;
        // Timestamps count from the source's own origin, so RealTime must begin again at 0 here.
        _start = source.GetTimestamp();
    }

    public void Advance(float seconds)
    {
        // A negative length counts as 0. At a TimeScale of 0.5, 0.02 seconds add 0.02 to
        // UnscaledTime and 0.01 to Time.
        UnscaledFrameTime = Math.Max(seconds, 0f);
        FrameTime = UnscaledFrameTime * TimeScale;
        UnscaledTime += UnscaledFrameTime;
        Time += FrameTime;
        FrameCount++;
    }

    public void NoteSceneLoad() => SceneStart = Time;
}
