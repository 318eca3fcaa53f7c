namespace Engine.Maths;

/// <summary>Quaternions of a left-handed world: y up, z forward, x right; a positive turn about y carries z towards x.</summary>
/// <remarks>Euler angles are in degrees and always turn about z first, then x, then y.</remarks>
[ForScripts]
public static class Rotations
{
    /// <remarks>Like <see cref="Quaternion.CreateFromYawPitchRoll"/>, whose first call takes milliseconds.</remarks>
    public static Quaternion FromEuler(float x, float y, float z)
    {
        const float HalfRadians = Scalar.DegreesToRadians / 2f;
        (float sinX, float cosX) = MathF.SinCos(x * HalfRadians);
        (float sinY, float cosY) = MathF.SinCos(y * HalfRadians);
        (float sinZ, float cosZ) = MathF.SinCos(z * HalfRadians);
        return new(
            cosY * sinX * cosZ + sinY * cosX * sinZ,
            sinY * cosX * cosZ - cosY * sinX * sinZ,
            cosY * cosX * sinZ - sinY * sinX * cosZ,
            cosY * cosX * cosZ + sinY * sinX * sinZ);
    }

    public static Quaternion FromEuler(Vector3 degrees) => FromEuler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>The Euler angles of a rotation, each within 0 to 360.</summary>
    public static Vector3 ToEuler(this Quaternion rotation)
    {
        Quaternion q = NormalizedOrIdentity(rotation);
        float sinX = 2f * (q.W * q.X - q.Y * q.Z);
        Vector3 radians;
        if (MathF.Abs(sinX) > 0.99999f) // looking straight up or down: only the sum of the two other turns counts
            radians = new(MathF.CopySign(MathF.PI / 2f, sinX), 2f * MathF.Atan2(q.Y, q.W), 0f);
        else
            radians = new(
                MathF.Asin(sinX),
                MathF.Atan2(2f * (q.W * q.Y + q.X * q.Z), 1f - 2f * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2f * (q.W * q.Z + q.X * q.Y), 1f - 2f * (q.X * q.X + q.Z * q.Z)));
        Vector3 degrees = radians * Scalar.RadiansToDegrees;
        return new(Positive(degrees.X), Positive(degrees.Y), Positive(degrees.Z));
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        Vector3 unit = axis.Normalized();
        return unit == Vector3.Zero
            ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(unit, degrees * Scalar.DegreesToRadians);
    }

    /// <summary>The rotation whose z axis points along a direction; none for a zero direction.</summary>
    public static Quaternion Look(Vector3 forward) => Look(forward, Axis.Up);

    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        Vector3 z = forward.Normalized();
        if (z == Vector3.Zero)
            return Quaternion.Identity;
        Vector3 x = Vector3.Cross(up, z).Normalized();
        if (x == Vector3.Zero) // straight along "up"
            x = Vector3.Cross(MathF.Abs(z.Y) < 0.9f ? Axis.Up : -Axis.Forward * MathF.Sign(z.Y), z).Normalized();
        Vector3 y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new(
            x.X, x.Y, x.Z, 0f,
            y.X, y.Y, y.Z, 0f,
            z.X, z.Y, z.Z, 0f,
            0f, 0f, 0f, 1f)));
    }

    /// <summary>The shortest rotation from one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        Vector3 start = from.Normalized(), end = to.Normalized();
        if (start == Vector3.Zero || end == Vector3.Zero)
            return Quaternion.Identity;
        float cosine = Vector3.Dot(start, end);
        if (cosine < -0.99999f)
            return AngleAxis(180f, Vector3.Cross(start, MathF.Abs(start.X) < 0.9f ? Axis.Right : Axis.Up));
        return Quaternion.Normalize(new(Vector3.Cross(start, end), 1f + cosine));
    }

    public static Quaternion Slerp(Quaternion from, Quaternion to, float fraction)
        => Quaternion.Slerp(from, to, Scalar.Clamp01(fraction));

    public static Quaternion Lerp(Quaternion from, Quaternion to, float fraction)
        => Quaternion.Lerp(from, to, Scalar.Clamp01(fraction));

    /// <summary>The angle between two rotations, 0 to 180.</summary>
    public static float Angle(Quaternion from, Quaternion to)
        => MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(from, to)), 1f)) * 2f * Scalar.RadiansToDegrees;

    public static Vector3 Rotate(this Quaternion rotation, Vector3 value) => Vector3.Transform(value, rotation);

    /// <summary>Normalises a rotation; identity for (0, 0, 0, 0) and for values that aren't numbers.</summary>
    public static Quaternion NormalizedOrIdentity(Quaternion rotation)
    {
        float length = rotation.LengthSquared();
        if (!float.IsFinite(length) || length < 1e-12f)
            return Quaternion.Identity;
        return MathF.Abs(length - 1f) < 1e-6f ? rotation : Quaternion.Normalize(rotation);
    }

    private static float Positive(float degrees)
    {
        float angle = degrees < 0f ? degrees + 360f : degrees;
        return angle >= 360f ? 0f : angle;
    }
}
