namespace Client.Core;

/// <summary>A polygon on the ground.</summary>
public sealed class PolygonArea(Vector2[] points)
{
    public Vector2[] GetPoints() => points;

    public bool Contains(Vector3 point) => Contains(new Vector2(point.X, point.Z));

    public bool Contains(Vector2 point) => Polygon.Contains(points, point);
}
