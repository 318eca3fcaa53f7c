using System.Collections;

namespace Engine.Scene.Frames;

/// <summary>What a routine may yield to wait longer than for the next frame.</summary>
public sealed class Wait
{
    /// <summary>Until this frame has been drawn.</summary>
    public static readonly Wait FrameEnd = new(0f);

    private Wait(float seconds) => GameSeconds = seconds;

    internal float GameSeconds { get; }

    /// <summary>Seconds of game time; <see cref="float.MaxValue"/> never ends.</summary>
    public static Wait Seconds(float seconds) => new(seconds);

    /// <summary>The steps of a routine that does something after some seconds of game time.</summary>
    public static IEnumerator Then(float seconds, Action action)
    {
        yield return Seconds(seconds);
        action();
    }
}
