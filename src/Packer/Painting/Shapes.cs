using System.Numerics;

namespace Packer.Painting;

/// <summary>The shapes that pictures are painted with, and ways to change them.</summary>
internal static class Shapes
{
    public static Shape Circle(Vector2 center, float radius) => point => Vector2.Distance(point, center) - radius;

    public static Shape Ellipse(Vector2 center, Vector2 radii)
        => point => (((point - center) / radii).Length() - 1f) * MathF.Min(radii.X, radii.Y);

    public static Shape RoundedBox(Vector2 min, Vector2 max, float radius)
    {
        Vector2 center = (min + max) / 2f, half = (max - min) / 2f - new Vector2(radius);
        return point =>
        {
            Vector2 outside = Vector2.Abs(point - center) - half;
            return Vector2.Max(outside, Vector2.Zero).Length() + MathF.Min(MathF.Max(outside.X, outside.Y), 0f) - radius;
        };
    }

    public static Shape Line(Vector2 from, Vector2 to, float width)
    {
        Vector2 offset = to - from;
        return point =>
        {
            float fraction = Math.Clamp(Vector2.Dot(point - from, offset) / offset.LengthSquared(), 0f, 1f);
            return Vector2.Distance(point, from + offset * fraction) - width / 2f;
        };
    }

    /// <summary>Everything below a curve that gives the height for each x.</summary>
    public static Shape Below(Func<float, float> curve) => point => curve(point.X) - point.Y;

    public static Shape Polygon(params Vector2[] corners) => point =>
    {
        float distance = float.MaxValue;
        for (int i = 0, last = corners.Length - 1; i < corners.Length; last = i++)
        {
            Vector2 edge = corners[last] - corners[i], offset = point - corners[i];
            Vector2 nearest = offset - edge * Math.Clamp(Vector2.Dot(offset, edge) / edge.LengthSquared(), 0f, 1f);
            distance = MathF.Min(distance, nearest.LengthSquared());
        }
        return MathF.Sqrt(distance) * (Engine.Maths.Polygon.Contains(corners, point) ? -1f : 1f);
    };

    /// <summary>The edge of a shape as a line of some width.</summary>
    public static Shape Outline(this Shape shape, float width) => point => MathF.Abs(shape(point) + width / 2f) - width / 2f;

    public static Shape With(this Shape shape, Shape other) => point => MathF.Min(shape(point), other(point));

    public static Shape Without(this Shape shape, Shape other) => point => MathF.Max(shape(point), -other(point));

    public static Shape Within(this Shape shape, Shape other) => point => MathF.Max(shape(point), other(point));
}
