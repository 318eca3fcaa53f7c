using Engine.Rendering.Drawing;
using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.Scene.Saving;

namespace Engine.Particles;

/// <summary>Draws a band behind a moving object.</summary>
[ForScripts]
public sealed class TrailRenderer : Renderer, IListed<TrailRenderer>
{
    private const int MostPieces = 6;

    private readonly Ribbon _ribbon = new();
    private readonly List<(Vector3 Position, double Time)> _points = []; // oldest first; the object itself isn't among them
    private double _time;

    public TrailRenderer() => ShadowCasting = ShadowCasting.Off;

    /// <summary>Seconds that a place stays in the trail.</summary>
    [Saved]
    public float Time { get; set; } = 1f;

    /// <summary>At the object.</summary>
    [Saved]
    public float StartWidth { get; set; } = 0.3f;

    /// <summary>At the far end.</summary>
    [Saved]
    public float EndWidth { get; set; }

    [Saved]
    public Color StartColor { get; set; } = Color.White;

    [Saved]
    public Color EndColor { get; set; } = Color.White.WithAlpha(0f);

    /// <summary>How far the object moves before the trail gets another point.</summary>
    [Saved]
    public float MinVertexDistance { get; set; } = 0.1f;

    /// <summary>Off: the trail runs out and gets no longer.</summary>
    [Saved]
    public bool IsEmitting { get; set; } = true;

    public int PositionCount => _points.Count;

    public override Bounds Bounds
    {
        get
        {
            Bounds bounds = new(Transform.Position, Vector3.Zero);
            foreach ((Vector3 position, _) in _points)
                bounds.Encapsulate(position);
            bounds.Extents += new Vector3(MathF.Max(StartWidth, EndWidth));
            return bounds;
        }
    }

    /// <summary>Takes the trail away; needed when the object jumps.</summary>
    public void Clear() => _points.Clear();

    /// <remarks>From the first trail on, they are moved.</remarks>
    public override void OnEnable() => World.Current.System<EffectSystem>();

    public override void OnDisable() => Clear();

    internal void RunFrame(float seconds)
    {
        _time += seconds;
        int expired = 0;
        while (expired < _points.Count && _points[expired].Time <= _time - Time)
            expired++;
        _points.RemoveRange(0, expired);
        if (!IsEmitting)
            return;
        Vector3 position = Transform.Position;
        if (_points.Count == 0 || Vector3.Distance(_points[^1].Position, position) >= MinVertexDistance)
            _points.Add((position, _time));
    }

    protected internal override void Draw(DrawList list)
    {
        if (_points.Count == 0)
            return;
        _ribbon.Begin();
        int first = IsEmitting ? _points.Count : _points.Count - 1; // the object itself leads the trail
        for (int i = first; i >= 0; i--)
        {
            AddPoint(PositionAt(i), AgeAt(i));
            if (i > 0)
                AddBend(i);
        }
        _ribbon.Draw(list, this);
    }

    /// <summary>Adds points of a spline up to the next older one: a quick swing has few of its own.</summary>
    private void AddBend(int index)
    {
        Vector3 from = PositionAt(index), to = PositionAt(index - 1);
        int pieces = Math.Clamp((int)(Vector3.Distance(from, to) / MathF.Max(StartWidth * 0.4f, 0.01f)), 1, MostPieces);
        if (pieces == 1)
            return;
        Vector3 before = PositionAt(Math.Min(index + 1, _points.Count)), after = PositionAt(Math.Max(index - 2, 0));
        Vector3 leaving = (to - before) / 2f, arriving = (after - from) / 2f;
        for (int piece = 1; piece < pieces; piece++)
        {
            float t = (float)piece / pieces, t2 = t * t, t3 = t2 * t;
            Vector3 position = from * (2f * t3 - 3f * t2 + 1f) + leaving * (t3 - 2f * t2 + t) + to * (3f * t2 - 2f * t3) + arriving * (t3 - t2);
            AddPoint(position, float.Lerp(AgeAt(index), AgeAt(index - 1), t));
        }
    }

    private void AddPoint(Vector3 position, float age)
        => _ribbon.Add(position, float.Lerp(StartWidth, EndWidth, age), Color.Lerp(StartColor, EndColor, age), age);

    private Vector3 PositionAt(int index) => index < _points.Count ? _points[index].Position : IsEmitting ? Transform.Position : _points[^1].Position;

    /// <summary>From 0 for a new place to 1 for one that is about to go.</summary>
    private float AgeAt(int index)
        => index >= _points.Count ? 0f : Time > 0f ? Scalar.Clamp01((float)(_time - _points[index].Time) / Time) : 1f;
}
