using Engine.Scene.Saving;

namespace Engine.UI.Canvases;

/// <summary>Chooses how large the units of a canvas are on the screen.</summary>
[ForScripts]
[Requires(typeof(Canvas))]
public sealed class CanvasScaler : Behaviour
{
    private Canvas? _canvas;

    [Saved]
    public ScaleMode Mode { get; set => Set(ref field, value); }

    /// <summary>The size of the screen that panels are designed for.</summary>
    [Saved]
    public Vector2 ReferenceResolution
    {
        get;
        set
        {
            if (field == value || !(value.X > 0f) || !(value.Y > 0f))
                return;
            field = value;
            Apply();
        }
    } = new(800f, 600f);

    [Saved]
    public ScreenMatch ScreenMatch { get; set => Set(ref field, value); }

    /// <summary>0 keeps the width of the reference resolution, 1 its height.</summary>
    [Saved]
    public float MatchWidthOrHeight { get; set => Set(ref field, Scalar.Clamp01(value)); }

    /// <summary>Pixels a unit, for the mode of that name.</summary>
    [Saved]
    public float ScaleFactor { get; set => Set(ref field, MathF.Max(value, 0.01f)); } = 1f;

    public override void OnEnable()
    {
        _canvas = GameObject.GetComponent<Canvas>();
        UISystem.Current.Scalers.Add(this);
        Apply();
    }

    public override void OnDisable()
    {
        UISystem.Current.Scalers.Remove(this);
        if (_canvas.Exists())
            _canvas.ScaleFactor = 1f;
    }

    internal void Apply()
    {
        if (!IsActiveAndEnabled || _canvas is not { IsActiveAndEnabled: true, IsRoot: true } || _canvas.Mode == CanvasMode.World)
            return;
        Vector2 scales = _canvas.PixelRect.Size / ReferenceResolution;
        _canvas.ScaleFactor = Mode == ScaleMode.ConstantPixelSize ? ScaleFactor : ScreenMatch switch
        {
            ScreenMatch.Expand => MathF.Min(scales.X, scales.Y),
            ScreenMatch.Shrink => MathF.Max(scales.X, scales.Y),
            _ => MathF.Pow(scales.X, 1f - MatchWidthOrHeight) * MathF.Pow(scales.Y, MatchWidthOrHeight),
        };
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        Apply();
    }
}
