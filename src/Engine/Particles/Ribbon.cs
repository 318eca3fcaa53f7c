/*
 * Builds a band from points that a renderer gives in order: Begin empties the list, Add appends,
 * and Draw makes a quad between each two neighbours. Each point is widened at right angles to both
 * the line and the view, so the mesh depends on the camera and is made anew in each Draw. Points
 * are already in the world, hence the identity matrix.
 */
using Engine.Rendering.Drawing;
using Engine.Rendering.Renderers;

namespace Engine.Particles;

/// <summary>A camera-facing ribbon through points.</summary>
internal sealed class Ribbon
{
    private readonly EffectMesh _mesh = new();
    private readonly List<Point> _points = [];

    public void Begin() => _points.Clear();

    /// <param name="position">In the world.</param>
    /// <param name="width">Across the band.</param>
    /// <param name="along">From 0 at the start of the texture to 1 at its end.</param>
    public void Add(Vector3 position, float width, Color color, float along) => _points.Add(new(position, width, color, along));

    public void Draw(DrawList list, Renderer renderer)
    {
        if (_points.Count < 2 || list.Camera is not { } camera)
            return;
        Vector3 eye = camera.Transform.Position, forward = camera.Transform.Forward;
        _mesh.Begin();
        Vector3 lastSide = Vector3.Zero;
        (Vector3 Low, Vector3 High) last = default;
        for (int i = 0; i < _points.Count; i++)
        {
            Point point = _points[i];
            // The direction at a point runs from the one before to the one after, so that both
            // quads meeting there share an edge and leave no gap. Of three points, the middle one
            // uses 2 - 0, the ends 1 - 0 and 2 - 1.
            Vector3 tangent = _points[Math.Min(i + 1, _points.Count - 1)].Position - _points[Math.Max(i - 1, 0)].Position;
            // In perspective the line of sight differs from point to point; in an orthographic
            // view it is the same for all.
            Vector3 side = Vector3.Cross(tangent, camera.IsOrthographic ? forward : point.Position - eye).Normalized();
            if (side == Vector3.Zero)
                side = lastSide; // straight towards the camera
            lastSide = side;
            (Vector3 Low, Vector3 High) edge = (point.Position - side * (point.Width / 2f), point.Position + side * (point.Width / 2f));
            // The first point only supplies an edge, so n points give n - 1 quads.
            if (i > 0)
            {
                Point before = _points[i - 1];
                _mesh.Add(last.Low, new(before.Along, 0f), before.Color);
                _mesh.Add(last.High, new(before.Along, 1f), before.Color);
                _mesh.Add(edge.High, new(point.Along, 1f), point.Color);
                _mesh.Add(edge.Low, new(point.Along, 0f), point.Color);
            }
            last = edge;
        }
        _mesh.EndQuads();
        list.Add(new()
        {
            Mesh = _mesh.Mesh,
            Material = renderer.SharedMaterial ?? World.Current.System<EffectMaterials>().Plain,
            Matrix = Matrix4x4.Identity,
            SortingOrder = renderer.SortingOrder,
            SortPoint = renderer.Bounds.Center,
            Renderer = renderer,
        });
    }

    private readonly record struct Point(Vector3 Position, float Width, Color32 Color, float Along);
}
