/*
 * Turns a list of points into a band that faces the camera. Draw builds the band anew each time:
 * it hands the points, in world space, to a Ribbon with widths and colours blended from start to
 * end, and the Ribbon makes the mesh. Bounds walks the same points, so it and Draw must treat
 * UsesWorldSpace alike.
 */
using Engine.Rendering.Drawing;
using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.Scene.Saving;

namespace Engine.Particles;

/// <summary>Draws a line through points.</summary>
[ForScripts]
public sealed class LineRenderer : Renderer
{
    private const int MostPoints = 100_000;

    private readonly Ribbon _ribbon = new();

    public LineRenderer() => ShadowCasting = ShadowCasting.Off;

    [Saved]
    public List<Vector3> Positions { get; set => field = value ?? []; } = []; // files may say null

    /// <summary>How many points there are; new ones start at zero. More than 100,000 are too many to draw.</summary>
    public int PositionCount
    {
        get => Positions.Count;
        set
        {
            int count = Math.Clamp(value, 0, MostPoints);
            if (count < Positions.Count)
                Positions.RemoveRange(count, Positions.Count - count);
            while (Positions.Count < count)
                Positions.Add(Vector3.Zero);
        }
    }

    [Saved]
    public float StartWidth { get; set; } = 0.1f;

    [Saved]
    public float EndWidth { get; set; } = 0.1f;

    [Saved]
    public Color StartColor { get; set; } = Color.White;

    [Saved]
    public Color EndColor { get; set; } = Color.White;

    /// <summary>Whether the points are places in the world; otherwise they move with the object.</summary>
    [Saved]
    public bool UsesWorldSpace { get; set; } = true;

    /// <summary>Whether the last point is joined to the first.</summary>
    [Saved]
    public bool IsClosed { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (Positions.Count == 0)
                return new(Transform.Position, Vector3.Zero);
            // The box starts at the first point, not at zero, or the world's origin would be
            // counted in.
            Bounds bounds = new(Positions[0], Vector3.Zero);
            foreach (Vector3 position in Positions)
                bounds.Encapsulate(position);
            // Local points are brought into the world before the width is added, because Draw
            // doesn't scale widths with the object either.
            if (!UsesWorldSpace)
                bounds = bounds.Transform(Transform.LocalToWorld);
            bounds.Extents += new Vector3(MathF.Max(StartWidth, EndWidth));
            return bounds;
        }
    }

    public Vector3 GetPosition(int index) => Positions[index];

    public void SetPosition(int index, Vector3 position) => Positions[index] = position;

    protected internal override void Draw(DrawList list)
    {
        // A closed line runs one step further, and the modulo leads back to point 0. With 4
        // points, i goes from 0 to 4 and along is 0, 0.25, 0.5, 0.75, 1, so point 0 comes twice,
        // the second time with the end's width and colour.
        int count = Positions.Count, last = IsClosed ? count : count - 1;
        // This must come before the loop: a single open point would make last 0 and divide by it.
        if (count < 2)
            return;
        _ribbon.Begin();
        for (int i = 0; i <= last; i++)
        {
            Vector3 position = Positions[i % count];
            float along = (float)i / last;
            _ribbon.Add(
                UsesWorldSpace ? position : Transform.TransformPoint(position),
                float.Lerp(StartWidth, EndWidth, along), Color.Lerp(StartColor, EndColor, along), along);
        }
        _ribbon.Draw(list, this);
    }
}
