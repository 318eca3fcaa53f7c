using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.WKit.Controls;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Engine.WKit.Panels;

/// <summary>Draws the widgets below it, in as few goes as their order allows, and cuts them off at its region.</summary>
[ForScripts]
public sealed class WKPanel : WKRect
{
    private const float SpringStrength = 13f;

    private readonly PanelSurface _surface;
    private int _orderChanges;

    public WKPanel() => _surface = new(this);

    /// <summary>Panels with higher numbers cover those with lower ones.</summary>
    [Saved]
    public int Depth
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value) || !IsActiveAndEnabled)
                return;
            WKitSystem.Current.Remove(this);
            WKitSystem.Current.Add(this);
        }
    }

    /// <summary>Fades the panel as a whole: 1 shows its widgets as they are, 0 hides them.</summary>
    [Saved]
    public float Alpha
    {
        get;
        set
        {
            if (Fields.Change(ref field, Scalar.Clamp01(value)))
                MarkOrderChanged();
        }
    } = 1f;

    [Saved]
    public WKClipping Clipping { get; set; }

    /// <summary>What the panel shows before its contents are scrolled: x and y of the centre, width and height.</summary>
    [Saved]
    public Vector4 BaseClipRegion
    {
        get;
        set
        {
            if (Fields.Change(ref field, value with { Z = MathF.Max(value.Z, 0f), W = MathF.Max(value.W, 0f) }))
                ClipMoved?.Invoke();
        }
    } = new(0f, 0f, 300f, 200f);

    /// <summary>How far the contents have been scrolled: the region moves over them by this.</summary>
    [Saved]
    public Vector2 ClipOffset
    {
        get;
        set
        {
            if (Fields.Change(ref field, value))
                ClipMoved?.Invoke();
        }
    }

    /// <summary>How wide the soft edges are, across and up.</summary>
    [Saved]
    public Vector2 ClipSoftness { get; set; } = new(4f);

    /// <summary>Stretched over the region, for <see cref="WKClipping.TextureMask"/>.</summary>
    [Saved]
    public Texture? ClipTexture { get; set; }

    /// <summary>Called when another part of the contents is seen. There is one handler.</summary>
    public Action? ClipMoved { get; set; }

    /// <summary>What the panel shows now, in its own space: x and y of the centre, width and height.</summary>
    public Vector4 ClipRegion => new(BaseClipRegion.X + ClipOffset.X, BaseClipRegion.Y + ClipOffset.Y, BaseClipRegion.Z, BaseClipRegion.W);

    /// <summary>Whether anything is cut off at the region.</summary>
    public bool HasClipping => Clipping is WKClipping.TextureMask or WKClipping.Soft;

    /// <summary>The nearest panel above.</summary>
    public WKPanel? ParentPanel => Transform.Parent?.GameObject.GetComponentInParent<WKPanel>();

    public Transform CachedTransform => Transform;

    /// <summary>The region of a panel that cuts off, else the screen.</summary>
    public override Rect LocalRect
    {
        get
        {
            if (HasClipping)
            {
                Vector4 region = ClipRegion;
                return new(region.X - region.Z / 2f, region.Y - region.W / 2f, region.Z, region.W);
            }
            WKRoot? root = GetComponentInParent<WKRoot>();
            Vector2 size = WKEventCamera.ScreenSize / (root?.PixelsPerUnit ?? 1f);
            Rect screen = new(-size / 2f, size);
            return root is null ? screen : screen.Transform(root.Transform.LocalToWorld * Transform.WorldToLocal);
        }
    }

    /// <summary>The part of the region that isn't faded.</summary>
    internal Rect ClearRect
    {
        get
        {
            Rect rect = LocalRect;
            Vector2 edge = Clipping == WKClipping.Soft ? Vector2.Min(ClipSoftness, rect.Size / 2f) : Vector2.Zero;
            return new(rect.Min + edge, rect.Size - edge * 2f);
        }
    }

    /// <summary>Grows when widgets come, go or change places.</summary>
    internal int ContentsVersion => _orderChanges + Transform.TreeVersion;

    /// <summary>In the drawing order of all widgets, before those of this panel.</summary>
    internal int FirstDrawIndex { get; private set; }

    /// <summary>
    /// The world corners of what the nearest panel that cuts off shows, this one or one above, within the panel around
    /// that; none when nothing is cut off.
    /// </summary>
    public Vector3[]? getClipRect()
    {
        WKPanel? found = this;
        while (found is { HasClipping: false })
            found = found.ParentPanel;
        return found?.ParentPanel is { } outer ? RectCross(found.WorldCorners, outer.WorldCorners) : found?.WorldCorners;
    }

    /// <summary>What two upright rectangles share, each given by its four corners from the lower left clockwise; all zero when that is nothing.</summary>
    public static Vector3[] RectCross(Vector3[] first, Vector3[] second)
    {
        float left = MathF.Max(first[0].X, second[0].X), right = MathF.Min(first[2].X, second[2].X);
        float bottom = MathF.Max(first[0].Y, second[0].Y), top = MathF.Min(first[2].Y, second[2].Y);
        return left >= right || bottom >= top
            ? new Vector3[4]
            : [new(left, bottom, 0f), new(left, top, 0f), new(right, top, 0f), new(right, bottom, 0f)];
    }

    /// <summary>Moves something so that it lies within what the panel shows, or fills that when it is larger.</summary>
    /// <param name="immediate">Whether it is there at once; else it glides there.</param>
    public void ConstrainToBounds(Transform target, bool immediate)
    {
        Bounds box = WKTools.RelativeBounds(Transform, target, BoundsScope.ActiveSelf);
        Vector2 displacement = DisplacementInto(new(box.Min.AsVector2(), box.Size.AsVector2()));
        Vector3 position = Transform.TransformPoint(Transform.InverseTransformPoint(target.Position) + new Vector3(displacement, 0f));
        if (immediate)
            target.Position = position;
        else if (displacement != Vector2.Zero)
            WKSpringPosition.Begin(target.GameObject, target.Parent?.InverseTransformPoint(position) ?? position, SpringStrength);
    }

    public override void OnEnable()
    {
        WKitSystem.Current.Add(this);
        ParentPanel?.MarkOrderChanged(); // what lay on it before is this one's now
        MarkOrderChanged();
        base.OnEnable();
    }

    public override void OnDisable()
    {
        WKitSystem.Current.Remove(this);
        ParentPanel?.MarkOrderChanged(); // if this one is taken away, that one draws what lies here
        _surface.Clear();
        base.OnDisable();
    }

    /// <summary>How far a part of the contents has to move to lie within what is seen, or to fill that when it is larger.</summary>
    internal Vector2 DisplacementInto(Rect part)
    {
        Rect seen = ClearRect;
        Vector2 low = seen.Min - part.Min, high = seen.Max - part.Max; // from edge to edge
        return Vector2.Max(Vector2.Min(low, high), Vector2.Min(Vector2.Max(low, high), Vector2.Zero));
    }

    /// <summary>Moves the contents by a way in the parent's space; the region stays where it is.</summary>
    internal void Scroll(Vector3 displacement)
    {
        if (displacement == default)
            return;
        Transform.LocalPosition += displacement;
        Vector3 scale = Transform.LocalScale;
        ClipOffset -= new Vector2(scale.X == 0f ? 0f : displacement.X / scale.X, scale.Y == 0f ? 0f : displacement.Y / scale.Y);
    }

    /// <summary>Has the widgets collected anew: some came, went or changed places.</summary>
    internal void MarkOrderChanged()
    {
        _orderChanges++;
        _surface.IsOrderOutdated = true;
    }

    /// <summary>Brings everything that is drawn up to date.</summary>
    /// <param name="rank">The number of the next draw call, over all panels.</param>
    /// <param name="drawIndex">The next place in the drawing order of all widgets.</param>
    internal void Refresh(ref int rank, ref int drawIndex)
    {
        TakeAnchorTurn();
        FirstDrawIndex = drawIndex++;
        _surface.Update(ref rank, ref drawIndex);
    }

    /// <summary>Whether neither this panel nor one above cuts off a point of the world.</summary>
    internal bool Shows(Vector3 point) => ClipEdges.Of(this).Rect.Contains(Transform.InverseTransformPoint(point).AsVector2());

    private protected override void Place(Rect rect)
    {
        if (!HasClipping) // it shows everything anyway
            return;
        Vector2 min = new(Whole(rect.XMin), Whole(rect.YMin)), size = new Vector2(Whole(rect.XMax), Whole(rect.YMax)) - min;
        Vector3 position = Transform.LocalPosition;
        Vector2 center = min + size / 2f - new Vector2(position.X, position.Y) - ClipOffset;
        BaseClipRegion = new(center, size.X, size.Y);
    }
}
