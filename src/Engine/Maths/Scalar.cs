namespace Engine.Maths;

/// <summary>Plain number helpers. Angles are in degrees.</summary>
[ForScripts]
public static class Scalar
{
    public const float DegreesToRadians = MathF.PI / 180f;
    public const float RadiansToDegrees = 180f / MathF.PI;

    public static float Clamp01(float value) => value > 0f ? value < 1f ? value : 1f : 0f;

    /// <summary>Linear interpolation; the fraction is clamped to 0 to 1.</summary>
    public static float LerpClamped(float from, float to, float fraction) => from + (to - from) * Clamp01(fraction);

    /// <summary>Smoothstep of a fraction, which is clamped to 0 to 1.</summary>
    public static float SmoothStep(float fraction)
    {
        float clamped = Clamp01(fraction);
        return clamped * clamped * (3f - 2f * clamped);
    }

    /// <summary>Inverse linear interpolation; 0 when both numbers are equal.</summary>
    public static float InverseLerp(float from, float to, float value)
        => from == to ? 0f : Clamp01((value - from) / (to - from));

    /// <summary>The modulo that is never negative: -1 in a length of 360 is 359.</summary>
    public static float Repeat(float value, float length)
        => Math.Clamp(value - MathF.Floor(value / length) * length, 0f, length);

    /// <summary>The shortest turn from one angle to the other, within -180 to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        float delta = Repeat(to - from, 360f);
        return delta > 180f ? delta - 360f : delta;
    }

    public static float LerpAngle(float from, float to, float fraction)
        => from + DeltaAngle(from, to) * Clamp01(fraction);

    /// <summary>Goes towards the target by at most the step, never past it.</summary>
    public static float MoveTowards(float current, float target, float step)
        => MathF.Abs(target - current) <= step ? target : current + (target > current ? step : target < current ? -step : 0f);

    /// <summary>Follows a target like a critically damped spring; keeps its speed between calls.</summary>
    public static float SmoothDamp(float current, float target, ref float speed, float smoothTime, float seconds)
    {
        Vector3 velocity = new(speed, 0f, 0f);
        float next = VectorMath.SmoothDamp(new(current, 0f, 0f), new(target, 0f, 0f), ref velocity, smoothTime, seconds).X;
        speed = velocity.X;
        return next;
    }
}
