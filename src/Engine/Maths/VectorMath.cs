namespace Engine.Maths;

/// <summary>What the vectors of the run time lack. Angles are in degrees, fractions are clamped to 0 to 1.</summary>
public static class VectorMath
{
    /// <summary>Below this squared length a vector counts as zero.</summary>
    public const float ZeroLengthSquared = 1e-10f;

    public static bool IsZero(this Vector3 value) => value.LengthSquared() < ZeroLengthSquared;

    public static bool IsFinite(this Vector3 value)
        => float.IsFinite(value.X) && float.IsFinite(value.Y) && float.IsFinite(value.Z);

    /// <summary>Length 1, or zero for a zero vector.</summary>
    public static Vector3 Normalized(this Vector3 value)
    {
        float length = value.Length();
        return length > 1e-5f ? value / length : Vector3.Zero;
    }

    /// <summary>Length 1, or zero for a zero vector.</summary>
    public static Vector2 Normalized(this Vector2 value)
    {
        float length = value.Length();
        return length > 1e-5f ? value / length : Vector2.Zero;
    }

    /// <summary>The same direction on the ground, length not kept.</summary>
    public static Vector3 Flat(this Vector3 value) => value with { Y = 0f };

    /// <summary>A direction some degrees from x towards y, with length 1.</summary>
    public static Vector2 DirectionOf(float degrees)
    {
        (float sine, float cosine) = MathF.SinCos(degrees * Scalar.DegreesToRadians);
        return new(cosine, sine);
    }

    /// <summary>A direction some degrees from x towards z, and some up from the ground, with length 1.</summary>
    public static Vector3 DirectionOf(float yaw, float pitch)
    {
        Vector2 around = DirectionOf(yaw), up = DirectionOf(pitch);
        return new(around.X * up.X, up.Y, around.Y * up.X);
    }

    /// <summary>The remainder of both numbers, as <see cref="Scalar.Repeat"/> has it.</summary>
    public static Vector2 Repeat(Vector2 value, float length) => new(Scalar.Repeat(value.X, length), Scalar.Repeat(value.Y, length));

    public static Vector3 Lerp(Vector3 from, Vector3 to, float fraction)
        => Vector3.Lerp(from, to, Scalar.Clamp01(fraction));

    /// <summary>Spherical linear interpolation of the directions, and a linear one of the lengths.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float fraction)
    {
        fraction = Scalar.Clamp01(fraction);
        float fromLength = from.Length(), toLength = to.Length();
        if (fromLength < 1e-5f || toLength < 1e-5f)
            return Vector3.Lerp(from, to, fraction);
        Vector3 start = from / fromLength, end = to / toLength;
        float cosine = Math.Clamp(Vector3.Dot(start, end), -1f, 1f);
        float length = fromLength + (toLength - fromLength) * fraction;
        if (cosine > 0.9999f)
            return Vector3.Lerp(start, end, fraction).Normalized() * length;
        Vector3 side = (end - start * cosine).Normalized();
        if (side.IsZero()) // exactly opposite: any way round is as good as another
            side = Vector3.Cross(start, MathF.Abs(start.Y) < 0.9f ? Axis.Up : Axis.Right).Normalized();
        float angle = MathF.Acos(cosine) * fraction;
        return (start * MathF.Cos(angle) + side * MathF.Sin(angle)) * length;
    }

    /// <summary>The angle between two directions, 0 to 180; 0 when one of them is zero.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        float lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        return lengths < 1e-15f
            ? 0f
            : MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / lengths, -1f, 1f)) * Scalar.RadiansToDegrees;
    }

    /// <summary>Goes towards the target by at most the step, never past it.</summary>
    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float step)
    {
        Vector3 offset = target - current;
        float distance = offset.Length();
        return distance <= step || distance == 0f ? target : current + offset / distance * step;
    }

    /// <summary>Normalises the first vector and makes the second one orthonormal to it.</summary>
    public static void OrthoNormalize(ref Vector3 first, ref Vector3 second)
    {
        first = first.Normalized();
        second = (second - first * Vector3.Dot(first, second)).Normalized();
    }

    /// <summary>Follows a target like a critically damped spring, without a top speed; keeps its velocity between calls.</summary>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float seconds)
    {
        if (seconds <= 0f)
            return current;
        float omega = 2f / MathF.Max(smoothTime, 0.0001f);
        float x = omega * seconds;
        float decay = 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x);
        Vector3 change = current - target;
        Vector3 temporary = (velocity + change * omega) * seconds;
        velocity = (velocity - temporary * omega) * decay;
        Vector3 next = target + (change + temporary) * decay;
        if (Vector3.Dot(target - current, next - target) > 0f) // no overshoot
        {
            next = target;
            velocity = Vector3.Zero;
        }
        return next;
    }
}
