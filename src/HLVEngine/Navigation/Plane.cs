using System.Numerics;

namespace HLVEngine.Navigation;

/// <summary>The map seen from above: x stays x, and z becomes y.</summary>
internal static class Plane
{
    public static Vector2 Of(Vector3 point) => new(point.X, point.Z);

    /// <summary>Above 0 where the second direction lies on the side of the first to which x turns to reach z.</summary>
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>The point of a line, from its start to its end, that lies nearest to a place.</summary>
    public static Vector2 Nearest(Vector2 start, Vector2 end, Vector2 point)
    {
        Vector2 along = end - start;
        float length = along.LengthSquared();
        return length > 0f ? start + along * Math.Clamp(Vector2.Dot(point - start, along) / length, 0f, 1f) : start;
    }
}
