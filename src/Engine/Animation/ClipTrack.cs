namespace Engine.Animation;

/// <summary>How one value of one object changes over a clip.</summary>
[NotForScripts]
public sealed class ClipTrack
{
    /// <summary>The path from the player's object to the animated one, such as "hips/spine"; empty for the object itself.</summary>
    public string Path { get; init; } = "";

    /// <summary>The class of the component that has the value.</summary>
    public string Component { get; init; } = nameof(Transform);

    /// <summary>A field or property of it, with up to four numbers.</summary>
    public string Member { get; init; } = "";

    /// <summary>Keyframes at even steps from start to end; one alone never changes. Rotations are quaternions.</summary>
    public Vector4[]? Frames { get; init; }

    /// <summary>Instead of frames: a curve for each number of the value; none where the number keeps its own.</summary>
    public AnimationCurve?[]? Curves { get; init; }

    internal bool IsRotation => Frames is not null && Member == nameof(Transform.LocalRotation);

    /// <param name="time">From 0 at the start to 1 at the end.</param>
    internal Vector4 SampleFrames(float time)
    {
        Vector4[] frames = Frames!;
        if (frames.Length == 1)
            return frames[0];
        float frame = time * (frames.Length - 1);
        int index = Math.Clamp((int)frame, 0, frames.Length - 2);
        float fraction = frame - index;
        return IsRotation
            ? BlendRotations(frames[index], frames[index + 1], fraction)
            : Vector4.Lerp(frames[index], frames[index + 1], fraction);
    }

    /// <param name="seconds">From the clip's start.</param>
    /// <param name="current">Gives the numbers that have no curve.</param>
    internal Vector4 SampleCurves(float seconds, Vector4 current)
    {
        AnimationCurve?[] curves = Curves!;
        for (int i = 0; i < curves.Length; i++)
        {
            if (curves[i] is { } curve)
                current[i] = curve.Evaluate(seconds);
        }
        return current;
    }

    /// <summary>Normalised linear interpolation (nlerp) the short way round: cheap, and even enough between close keyframes.</summary>
    internal static Vector4 BlendRotations(Vector4 from, Vector4 to, float fraction)
        => Vector4.Normalize(from * (1f - fraction) + to * (Vector4.Dot(from, to) < 0f ? -fraction : fraction));
}
