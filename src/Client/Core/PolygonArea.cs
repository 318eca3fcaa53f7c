namespace Client.Core;

/// <summary>A polygon on the ground. The last corner joins the first; the direction of turning doesn't matter.</summary>
public sealed class PolygonArea(Vector2[] points)
{
    public Vector2[] GetPoints() => points;

    public bool Contains(Vector3 point) => Contains(new Vector2(point.X, point.Z));

    /// <summary>Whether a point lies inside: an odd number of edges cross the line to its left.</summary>
    public bool Contains(Vector2 point)
    {
        bool isInside = false;
        for (int i = 0, last = points.Length - 1; i < points.Length; last = i++)
        {
            Vector2 a = points[i], b = points[last];
            bool spansHeight = (a.Y < point.Y && point.Y <= b.Y) || (b.Y < point.Y && point.Y <= a.Y);
            if (spansHeight && point.X > a.X + (point.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X))
                isInside = !isInside;
        }
        return isInside;
    }
}
