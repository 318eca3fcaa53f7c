using System.Runtime.InteropServices;
using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>A flat area with any outline, seen along z: for controls that aren't rectangles.</summary>
public sealed class PolygonArea : Behaviour
{
    private static readonly List<Vector2> Corners = []; // reused by each test

    /// <summary>The corners in their order, in the object's own space.</summary>
    [Saved]
    public List<Vector2> Points { get; set; } = [];

    /// <summary>Whether a point of the world lies in the area, whatever its depth.</summary>
    public bool Contains(Vector2 point)
    {
        Corners.Clear();
        foreach (Vector2 corner in Points)
            Corners.Add(Transform.TransformPoint(new(corner, 0f)).AsVector2());
        return Contains(CollectionsMarshal.AsSpan(Corners), point);
    }

    /// <summary>Whether a point lies within some corners; those on the lower edges do, those on the upper ones don't.</summary>
    public static bool Contains(ReadOnlySpan<Vector2> corners, Vector2 point)
    {
        bool isInside = false;
        Vector2 last = corners.IsEmpty ? default : corners[^1];
        foreach (Vector2 next in corners)
        {
            if (next.Y > point.Y != last.Y > point.Y
                && point.X < (last.X - next.X) * (point.Y - next.Y) / (last.Y - next.Y) + next.X)
                isInside = !isInside;
            last = next;
        }
        return isInside;
    }
}
