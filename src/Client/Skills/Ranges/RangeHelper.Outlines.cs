using Engine.Particles;

namespace Client.Skills.Ranges;

/// <summary>Outlines of areas, drawn by a line renderer that a transform's object has or gets.</summary>
public static partial class RangeHelper
{
    private const float LineWidth = 0.1f;

    /// <summary>Pieces of a whole circle, and points of a sector.</summary>
    private const int Parts = 100;

    public static void DrawLine(Transform transform, Vector3 from, Vector3 to) => Draw(transform, from, to);

    public static void DrawCircle(Transform transform, Vector3 centre, float radius)
    {
        Span<Vector3> points = stackalloc Vector3[Parts + 1];
        Vector3 forward = transform.Forward * radius;
        for (int i = 0; i < points.Length; i++)
            points[i] = centre + Turn(forward, i * 360f / Parts);
        Draw(transform, points);
    }

    /// <param name="transform">Draws it.</param>
    /// <param name="centre">The apex of the sector.</param>
    /// <param name="angle">Degrees from side to side.</param>
    /// <param name="direction">Its middle.</param>
    public static void DrawSector(Transform transform, Vector3 centre, float angle, float radius, Vector3 direction)
    {
        Span<Vector3> points = stackalloc Vector3[Parts];
        points[0] = points[^1] = centre;
        for (int i = 0; i < Parts - 2; i++)
            points[i + 1] = centre + Turn(direction * radius, i * angle / Parts - angle / 2f);
        Draw(transform, points);
    }

    public static void DrawRectangle(Transform transform, Vector3 a, Vector3 b, Vector3 c, Vector3 d) => Draw(transform, a, b, c, d, a);

    /// <summary>A rectangle of a flat scene, some way before the figure.</summary>
    public static void DrawRectangle2D(Transform transform, float distance, float width, float height)
    {
        float ahead = IsFacingRight(transform) ? 1f : -1f;
        Vector3 start = new(transform.Position.X + distance * ahead, transform.Position.Y, 0f);
        Vector3 along = new(width * ahead, 0f, 0f), up = new(0f, height / 2f, 0f);
        Draw(transform, start + up, start + along + up, start + along - up, start - up, start + up);
    }

    private static Vector3 Turn(Vector3 direction, float degrees) => Rotations.AngleAxis(degrees, Axis.Up).Rotate(direction);

    private static void Draw(Transform transform, params ReadOnlySpan<Vector3> points)
    {
        LineRenderer line = transform.GameObject.GetOrAddComponent<LineRenderer>();
        (line.StartWidth, line.EndWidth, line.PositionCount) = (LineWidth, LineWidth, points.Length);
        for (int i = 0; i < points.Length; i++)
            line.SetPosition(i, points[i]);
    }
}
