using Client.Core;
using Engine.Rendering;

namespace Tools.Levels;

/// <summary>Shows a polygon on the ground within which something is selected.</summary>
public sealed class SelectorGizmos : LevelGizmo
{
    public Color m_Color = new(0f, 1f, 0f, 1f);

    /// <summary>X and z on the ground. They show once <see cref="SetData"/> has taken them.</summary>
    public Vector2[]? vecs;

    public PolygonArea? polygon;

    public void SetData(Vector2[] points) => (vecs, polygon) = (points, new(points));

    protected override void Draw(Transform transform)
    {
        if (polygon is null)
            return;
        Gizmos.Color = m_Color;
        DrawPath(Array.ConvertAll(polygon.GetPoints(), static point => new Vector3(point.X, 0f, point.Y)), isClosed: true);
    }
}
