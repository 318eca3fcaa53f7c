namespace Client.Skills.Ranges;

/// <summary>The geometry beneath the tests. Angles are in radians, from -z towards -x.</summary>
public static partial class RangeHelper
{
    /// <summary>Whether a circle touches a sector.</summary>
    /// <param name="apex">The apex of the sector.</param>
    /// <param name="direction">Its middle, with length 1.</param>
    /// <param name="halfAngle">From the middle to a side.</param>
    /// <param name="radius">The length of the sector.</param>
    /// <param name="diskCentre">The middle of the circle.</param>
    /// <param name="diskRadius">Its radius.</param>
    public static bool IsSectorDiskIntersect(Vector2 apex, Vector2 direction, float halfAngle, float radius, Vector2 diskCentre, float diskRadius)
    {
        Vector2 offset = diskCentre - apex;
        if (offset.LengthSquared() > (radius + diskRadius) * (radius + diskRadius))
            return false;
        Vector2 point = new(Vector2.Dot(offset, direction), MathF.Abs(Vector2.Dot(offset, new(-direction.Y, direction.X))));
        (float sine, float cosine) = MathF.SinCos(halfAngle);
        return point.X > offset.Length() * cosine
            || SegmentPointSqrDistance(Vector2.Zero, new Vector2(cosine, sine) * radius, point) <= diskRadius * diskRadius;
    }

    /// <param name="start">Where the line starts.</param>
    /// <param name="segment">From its start to its end.</param>
    /// <param name="point">The point.</param>
    public static float SegmentPointSqrDistance(Vector2 start, Vector2 segment, Vector2 point)
    {
        float length = segment.LengthSquared(), share = length > 0f ? Scalar.Clamp01(Vector2.Dot(point - start, segment) / length) : 0f;
        return Vector2.DistanceSquared(point, start + segment * share);
    }

    /// <summary>Whether a point lies in a triangle whose corners turn from z towards x.</summary>
    public static bool PointInTriangleUpXZ(Vector3 a, Vector3 b, Vector3 c, Vector3 point)
    {
        const float slack = -0.000001f;
        return -Multiply(a, b, point) >= slack && -Multiply(b, c, point) >= slack && -Multiply(c, a, point) >= slack;
    }

    /// <summary>On which side of the line from the first to the second point the third one lies: 1 or 2, or 0 on the line.</summary>
    public static int DPointClassifyXZ(Vector3 p0, Vector3 p1, Vector3 p2, float epsilon)
    {
        float side = -Multiply(p0, p1, p2);
        return side > epsilon ? 2 : side < -epsilon ? 1 : 0;
    }

    /// <summary>The cross product of the ways over three points: above 0 when they turn from x towards z.</summary>
    public static float Multiply(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);

    /// <summary>The shorter turn from one direction to another: 1 from z towards x, else -1.</summary>
    public static int GetRotateDirXZ(Vector3 a, Vector3 b) => a.Z * b.X - a.X * b.Z > 0f ? 1 : -1;

    public static Vector3 GetDirFromAngle(float angle) => new(-MathF.Sin(angle), 0f, -MathF.Cos(angle));

    /// <summary>The angle of a direction of length 1.</summary>
    public static float GetDirectionAngleY_F(Vector3 direction)
    {
        float angle = safeAcos(-direction.Z);
        return direction.X > 0f ? MathF.Tau - angle : angle;
    }

    /// <summary>The arc cosine, also for numbers a little out of range.</summary>
    public static float safeAcos(float x) => MathF.Acos(Math.Clamp(x, -1f, 1f));

    /// <summary>Degrees as radians.</summary>
    public static float ConvertAngle(float degrees) => degrees * Scalar.DegreesToRadians;

    public static Vector3 FLT3TransformMat(Vector3 point, RangeMatrix matrix)
    {
        Vector3 moved = new(
            matrix.m00 * point.X + matrix.m01 * point.Y + matrix.m02 * point.Z + matrix.m03,
            matrix.m10 * point.X + matrix.m11 * point.Y + matrix.m12 * point.Z + matrix.m13,
            matrix.m20 * point.X + matrix.m21 * point.Y + matrix.m22 * point.Z + matrix.m23);
        float share = matrix.m30 * point.X + matrix.m31 * point.Y + matrix.m32 * point.Z + matrix.m33;
        return share == 0f ? moved : moved / share;
    }

    /// <summary>Whether a figure of a flat scene looks to the right.</summary>
    public static bool IsFacingRight(Transform transform) => transform.LocalEulerAngles.Y <= 0f;
}
