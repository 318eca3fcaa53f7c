using Engine.Rendering;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.UI.Canvases;

/// <summary>The surface that user interface elements below it are drawn on.</summary>
/// <remarks>
/// A canvas below another one belongs to that one's surface; it may still have a sorting order of its own.
/// </remarks>
[ForScripts]
[Requires(typeof(RectTransform))]
public sealed class Canvas : Behaviour, IListed<Canvas>
{
    private static int _treeVersion = 1; // changes with the tree of canvases, so that each needs to look around only then

    private float _scaleFactor = 1f;
    private Placement? _fitted;
    private int _parentCanvasVersion;

    public Canvas() => Surface = new(this);

    [Saved]
    public CanvasMode Mode
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            _fitted = null;
            FitToScreen();
        }
    }

    /// <summary>The camera that shows the canvas; in the world, the one through which pointers reach it.</summary>
    /// <remarks>A canvas for a camera that has none lies on top of everything.</remarks>
    [Saved]
    public Camera? WorldCamera { get => field.IfExists(); set => Set(ref field, value); }

    /// <summary>How far in front of its camera the canvas stands.</summary>
    [Saved]
    public float PlaneDistance { get; set => Set(ref field, value); } = 100f;

    /// <summary>Canvases with higher numbers cover those with lower ones; -32768 to 32767.</summary>
    [Saved]
    public int SortingOrder { get; set => field = Math.Clamp(value, short.MinValue, short.MaxValue); }

    /// <summary>Whether a canvas below another one is sorted by its own number instead of its place in the tree.</summary>
    [Saved]
    public bool OverridesSorting
    {
        get;
        set
        {
            if (Fields.Change(ref field, value))
                NoteOrderChange(Transform);
        }
    }

    /// <summary>Moves corners and glyphs to whole pixels of the screen.</summary>
    [Saved]
    public bool PixelPerfect { get; set; }

    /// <summary>How many pixels of a sprite make one unit, for sprites with as many pixels per unit.</summary>
    [Saved]
    public float ReferencePixelsPerUnit { get; set; } = 100f;

    /// <summary>How many pixels of the screen one unit of the canvas covers.</summary>
    public float ScaleFactor
    {
        get => IsRoot ? _scaleFactor : Root.ScaleFactor;
        set
        {
            if (!float.IsFinite(value) || value <= 0f || value == _scaleFactor)
                return;
            _scaleFactor = value;
            FitToScreen();
            AnnounceToElements(); // texts are drawn with glyphs of another size, also where their places stay
        }
    }

    /// <summary>How many pixels of glyphs one unit of the canvas is drawn with.</summary>
    internal float GlyphPixelsPerUnit => Root is { Mode: not CanvasMode.World } root ? root._scaleFactor : 1f;

    /// <summary>The area of the screen that the canvas fills, in pixels.</summary>
    public Rect PixelRect
        => Root is { IsOverlay: false, WorldCamera: { } camera } ? camera.PixelRect : new(0f, 0f, Graphics.Device.Width, Graphics.Device.Height);

    /// <summary>The topmost canvas above this one, or itself.</summary>
    public Canvas Root => ParentCanvas?.Root ?? this;

    public bool IsRoot => ParentCanvas is null;

    /// <summary>The camera through which pointers reach the canvas; none for one on top of everything.</summary>
    public Camera? EventCamera => Root is { IsOverlay: false } root ? root.WorldCamera : null;

    /// <summary>Whether the canvas lies on top of everything.</summary>
    internal bool IsOverlay => Mode == CanvasMode.Overlay || (Mode == CanvasMode.Camera && WorldCamera is null);

    internal CanvasSurface Surface { get; }

    /// <summary>Whether what lies on the canvas is drawn by itself, not as a part of the canvas above.</summary>
    internal bool HasSurface => IsRoot || OverridesSorting;

    private Canvas? ParentCanvas
    {
        get
        {
            if (Fields.Change(ref _parentCanvasVersion, _treeVersion + Transform.ParentChanges))
                field = Transform.Parent?.GameObject.FindEnabled<Canvas>();
            return field;
        }
    }

    /// <summary>Lays out and rebuilds everything that has changed, without waiting for the end of the frame.</summary>
    public static void ForceUpdate() => UISystem.Current.Update();

    public override void OnEnable()
    {
        _ = UISystem.Current; // which keeps it in line with the screen
        _fitted = null;
        FitToScreen();
        NoteOrderChange(Transform);
        AnnounceToElements();
    }

    public override void OnDisable()
    {
        Surface.Clear();
        NoteOrderChange(Transform);
        AnnounceToElements();
    }

    protected override void ReleaseResources()
    {
        base.ReleaseResources();
        Surface.Dispose();
    }

    /// <summary>Tells the surface that an object lies on that the tree below has changed.</summary>
    internal static void NoteOrderChange(Transform changed)
    {
        _treeVersion++;
        for (Transform? node = changed; node is not null; node = node.Parent)
        {
            foreach (Component component in node.GameObject.Components)
            {
                if (component is Canvas canvas)
                    canvas.Surface.IsOrderOutdated = true;
            }
        }
    }

    /// <summary>Sets place, size and scale of a canvas that fills the screen or the picture of its camera.</summary>
    internal void FitToScreen()
    {
        if (!IsActiveAndEnabled || Mode == CanvasMode.World || !IsRoot)
            return;
        Rect pixels = PixelRect;
        if (pixels.Width <= 0f || pixels.Height <= 0f)
            return;
        Vector3 position = new(pixels.Center, 0f);
        Quaternion rotation = Quaternion.Identity;
        float scale = _scaleFactor;
        if (!IsOverlay)
        {
            Camera camera = WorldCamera!;
            Transform eye = camera.Transform;
            (position, rotation) = (eye.Position + eye.Forward * PlaneDistance, eye.Rotation);
            scale *= camera.VisibleHeight(PlaneDistance) / pixels.Height;
        }
        Placement placement = new(position, rotation, scale, pixels.Size / _scaleFactor, Transform.Parent?.LossyScale ?? Vector3.One);
        if (placement == _fitted)
            return;
        _fitted = placement;
        var rect = (RectTransform)Transform;
        rect.AnchorMin = rect.AnchorMax = Vector2.Zero;
        rect.Pivot = new(0.5f);
        rect.SizeDelta = placement.Size;
        rect.Position = position;
        rect.Rotation = rotation;
        rect.LocalScale = new(Divide(scale, placement.OuterScale.X), Divide(scale, placement.OuterScale.Y), Divide(scale, placement.OuterScale.Z));
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        FitToScreen();
    }

    private static float Divide(float value, float by) => by == 0f ? value : value / by;

    private void AnnounceToElements()
    {
        if (!GameObject.IsInWorld)
            return;
        foreach (UIComponent element in GameObject.GetComponentsInChildren<UIComponent>())
            Guard.Run(element, static element => element.OnHierarchyChanged());
    }

    /// <summary>What the canvas was last fitted to.</summary>
    private readonly record struct Placement(Vector3 Position, Quaternion Rotation, float Scale, Vector2 Size, Vector3 OuterScale);
}
