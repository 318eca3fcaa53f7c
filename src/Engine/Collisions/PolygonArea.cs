using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>A flat area with any outline, seen along z: for controls that aren't rectangles.</summary>
public sealed class PolygonArea : Behaviour
{
    /// <summary>The corners in their order, in the object's own space.</summary>
    [Saved]
    public List<Vector2> Points { get; set; } = [];

    /// <summary>Whether a point of the world lies in the area, whatever its depth.</summary>
    public bool Contains(Vector2 point)
    {
        bool isInside = false;
        Vector2 last = Points.Count == 0 ? default : InWorld(Points[^1]);
        foreach (Vector2 corner in Points)
        {
            Vector2 next = InWorld(corner);
            if (next.Y > point.Y != last.Y > point.Y
                && point.X < (last.X - next.X) * (point.Y - next.Y) / (last.Y - next.Y) + next.X)
                isInside = !isInside;
            last = next;
        }
        return isInside;
    }

    private Vector2 InWorld(Vector2 corner)
    {
        Vector3 place = Transform.TransformPoint(new(corner, 0f));
        return new(place.X, place.Y);
    }
}
