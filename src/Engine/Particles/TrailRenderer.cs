using Engine.Rendering;

namespace Engine.Particles;

/// <summary>Draws a band behind a moving object.</summary>
public sealed class TrailRenderer : Renderer
{
    private readonly Ribbon _ribbon = new();
    private readonly List<(Vector3 Position, float Time)> _points = []; // oldest first; the object itself isn't among them
    private float _time;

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

    public override void OnEnable() => World.Current.System<EffectSystem>().Add(this);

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
        if (IsEmitting)
            _ribbon.Add(Transform.Position, StartWidth, StartColor, 0f);
        for (int i = _points.Count - 1; i >= 0; i--)
        {
            float age = Time > 0f ? Scalar.Clamp01((_time - _points[i].Time) / Time) : 1f;
            _ribbon.Add(_points[i].Position, float.Lerp(StartWidth, EndWidth, age), Color.Lerp(StartColor, EndColor, age), age);
        }
        _ribbon.Draw(list, this);
    }
}
