using Engine.Scene.Saving;

namespace Engine.UI.Canvases;

/// <summary>Makes the units of a canvas as large as they can be while the screen shows all of the reference resolution.</summary>
[ForScripts]
[Requires(typeof(Canvas))]
public sealed class CanvasScaler : Behaviour, IListed<CanvasScaler>
{
    private Canvas? _canvas;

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

    public override void OnEnable()
    {
        _canvas = GameObject.GetComponent<Canvas>();
        Apply();
    }

    public override void OnDisable() => _canvas.IfExists()?.ScaleFactor = 1f;

    internal void Apply()
    {
        if (!IsActiveAndEnabled || _canvas is not { IsActiveAndEnabled: true, IsRoot: true } || _canvas.Mode == CanvasMode.World)
            return;
        Vector2 scales = _canvas.PixelRect.Size / ReferenceResolution;
        _canvas.ScaleFactor = MathF.Min(scales.X, scales.Y);
    }
}
