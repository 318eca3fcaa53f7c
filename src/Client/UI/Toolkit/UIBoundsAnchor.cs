using Engine.Animation;
using Engine.Rendering.Views;
using Engine.WKit;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Keeps a point of what an object shows on a point of an area: of a widget, a panel or the screen.</summary>
[ForScripts]
public sealed class UIBoundsAnchor : ScriptComponent
{
    /// <summary>Where the sides are, from the lower left corner, in shares of the area.</summary>
    private static readonly Vector2[] Sides
        = [new(0f), new(0f, 0.5f), new(0f, 1f), new(0.5f, 1f), new(1f), new(1f, 0.5f), new(1f, 0f), new(0.5f, 0f)];

    /// <summary>Whose picture is the area when there is no container.</summary>
    public Camera? uiCamera;

    public GameObject? container;

    /// <summary>The point of the area.</summary>
    public Side side = Side.Center;

    /// <summary>The point of the box around the object's own widgets.</summary>
    public WKPivot boundsPivot = WKPivot.Center;

    /// <summary>Whether the object is placed once, and again when the screen has a new size; else in each frame.</summary>
    public bool runOnlyOnce = true;

    /// <summary>In widths and heights of the area.</summary>
    public Vector2 relativeOffset;

    /// <summary>In units of the area.</summary>
    public Vector2 pixelOffset;

    /// <summary>Older content names its container here.</summary>
    public WKWidget? widgetContainer;

    private ClipPlayer? _animation;

    [Saved]
    private bool _isStarted; // copies follow the screen, too

    public enum Side
    {
        BottomLeft,
        Left,
        TopLeft,
        Top,
        TopRight,
        Right,
        BottomRight,
        Bottom,
        Center,
    }

    public override void OnCreate()
    {
        _animation = GetComponent<ClipPlayer>();
        WKEventCamera.ScreenResized.AddListener(OnScreenResize);
    }

    public override void OnDestroy() => WKEventCamera.ScreenResized.RemoveListener(OnScreenResize);

    public override void OnStart()
    {
        if (!container.Exists() && widgetContainer.Exists())
            container = widgetContainer.GameObject;
        widgetContainer = null;
        uiCamera = uiCamera.IfExists() ?? WKEventCamera.CameraForLayer(GameObject.Layer);
        _isStarted = true;
        Anchor();
    }

    public override void OnFrame() => Anchor();

    private static Vector2 PointOf(Bounds bounds, WKPivot pivot)
        => bounds.Min.AsVector2() + bounds.Size.AsVector2() * pivot.ToFraction();

    /// <remarks>One that is hidden follows once it is seen: until then its widgets take no room.</remarks>
    private void OnScreenResize() => Enabled |= _isStarted && runOnlyOnce;

    private void Anchor()
    {
        if (_animation is { IsActiveAndEnabled: true, IsPlaying: true })
            return;
        ContainerArea? found = ContainerArea.Of(container);
        if (found is null && !uiCamera.Exists())
            return;
        Rect area = found?.Rect ?? uiCamera!.PixelRect;
        Vector2 point = area.Min + area.Size * (side is >= 0 and < Side.Center ? Sides[(int)side] : new(0.5f)) + pixelOffset + area.Size * relativeOffset
            - PointOf(WKTools.RelativeBounds(Transform, Transform), boundsPivot);
        if (found is not null || uiCamera!.IsOrthographic)
            point = new(MathF.Round(point.X), MathF.Round(point.Y));
        Vector3 position = Transform.Position;
        Transform.Position = found is { } own
            ? own.ToWorld(point) with { Z = position.Z }
            : uiCamera!.ScreenToWorldPoint(new(point, uiCamera.WorldToScreenPoint(position).Z));
        if (runOnlyOnce)
            Enabled = false;
    }
}
