namespace Engine.Maths;

/// <summary>A smooth curve through points (Catmull-Rom spline).</summary>
public static class Spline
{
    /// <param name="points">Two or more. The curve is closed when the first and the last lie in one place.</param>
    /// <param name="t">From 0 to 1, with the same share for each section.</param>
    public static Vector3 Evaluate(ReadOnlySpan<Vector3> points, float t)
    {
        int sections = points.Length - 1, section = SectionAt(points.Length, t);
        float u = t * sections - section;
        bool isClosed = points[0] == points[^1];
        Vector3 b = points[section], c = points[section + 1];
        Vector3 a = section > 0 ? points[section - 1] : isClosed ? points[^2] : 2f * b - c;
        Vector3 d = section < sections - 1 ? points[section + 2] : isClosed ? points[1] : 2f * c - b;
        return 0.5f * (((3f * (b - c) + d - a) * u + 2f * a - 5f * b + 4f * c - d) * u * u + (c - a) * u + 2f * b);
    }

    public static int SectionAt(int points, float t) => Math.Clamp((int)(t * (points - 1)), 0, points - 2);
}
