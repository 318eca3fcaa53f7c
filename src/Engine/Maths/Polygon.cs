namespace Engine.Maths;

public static class Polygon
{
    /// <summary>
    /// Whether a point lies within some corners, the last of which joins the first, in either direction (even-odd rule): an odd
    /// number of edges cross the line to its left. Points on the left and the lower edges lie outside.
    /// </summary>
    public static bool Contains(ReadOnlySpan<Vector2> corners, Vector2 point)
    {
        bool isInside = false;
        Vector2 last = corners.IsEmpty ? default : corners[^1];
        foreach (Vector2 next in corners)
        {
            if (next.Y < point.Y != last.Y < point.Y && point.X > next.X + (point.Y - next.Y) / (last.Y - next.Y) * (last.X - next.X))
                isInside = !isInside;
            last = next;
        }
        return isInside;
    }
}
