using System.Runtime.InteropServices;
using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>A flat area with any outline, seen along z: for controls that aren't rectangles.</summary>
public sealed class PolygonOutline : Behaviour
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
        return Polygon.Contains(CollectionsMarshal.AsSpan(Corners), point);
    }
}
