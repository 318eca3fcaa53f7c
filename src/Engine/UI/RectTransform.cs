using Engine.Scene.Saving;
using Engine.UI.Canvases;

namespace Engine.UI;

/// <summary>The place of an element of the user interface: a rectangle held by anchors in the parent's rectangle.</summary>
/// <remarks>
/// The anchors are fractions of the parent's rectangle. The size is that of the area between them plus
/// <see cref="SizeDelta"/>; the position is that of the pivot, counted from the same point of the area between the anchors.
/// </remarks>
[ForScripts]
public sealed partial class RectTransform : Transform
{
    private static readonly Vector2 Half = new(0.5f);

    private Vector2 _anchorMin = Half, _anchorMax = Half;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100f);
    private Rect _rect = new(-50f, -50f, 100f, 100f);

    [Saved]
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    [Saved]
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point of the rectangle, as a fraction, that is placed, and about which it turns and grows.</summary>
    [Saved]
    public Vector2 Pivot { get; set => Set(ref field, value); } = Half;

    /// <summary>What the rectangle is larger than the area between the anchors.</summary>
    [Saved]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    [Saved]
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Set(ref _anchoredPosition, value);
    }

    /// <summary>The anchored position with the depth.</summary>
    public Vector3 AnchoredPosition3D
    {
        get => new(_anchoredPosition, LocalPosition.Z);
        set
        {
            if (LocalPosition.Z != value.Z)
                LocalPosition = LocalPosition with { Z = value.Z };
            AnchoredPosition = value.AsVector2();
        }
    }

    /// <summary>The lower left corner, counted from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * Pivot;
        set
        {
            Vector2 change = value - OffsetMin;
            Set(ref _sizeDelta, _sizeDelta - change);
            Set(ref _anchoredPosition, _anchoredPosition + change * (Vector2.One - Pivot));
        }
    }

    /// <summary>The upper right corner, counted from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - Pivot);
        set
        {
            Vector2 change = value - OffsetMax;
            Set(ref _sizeDelta, _sizeDelta + change);
            Set(ref _anchoredPosition, _anchoredPosition + change * Pivot);
        }
    }

    /// <summary>The rectangle in this object's own space; the pivot lies at (0, 0).</summary>
    public Rect Rect => _rect;

    /// <summary>Makes the rectangle as wide (axis 0) or high (axis 1) as asked, wherever its anchors lie.</summary>
    public void SetSize(int axis, float size)
    {
        float outer = Outer.Size[axis] * (_anchorMax[axis] - _anchorMin[axis]);
        Vector2 delta = _sizeDelta;
        delta[axis] = size - outer;
        SizeDelta = delta;
    }

    /// <summary>Holds the rectangle at an edge of its parent.</summary>
    /// <param name="inset">How far inside the edge it begins.</param>
    /// <param name="size">Its extent at a right angle to the edge.</param>
    public void SetInsetAndSize(RectEdge edge, float inset, float size)
    {
        int axis = edge is RectEdge.Left or RectEdge.Right ? 0 : 1;
        bool isFarEdge = edge is RectEdge.Right or RectEdge.Top;
        Vector2 anchorMin = _anchorMin, anchorMax = _anchorMax, delta = _sizeDelta, position = _anchoredPosition;
        anchorMin[axis] = anchorMax[axis] = isFarEdge ? 1f : 0f;
        delta[axis] = size;
        position[axis] = isFarEdge ? -inset - size * (1f - Pivot[axis]) : inset + size * Pivot[axis];
        if (anchorMin == _anchorMin && anchorMax == _anchorMax && delta == _sizeDelta && position == _anchoredPosition)
            return;
        (_anchorMin, _anchorMax, _sizeDelta, _anchoredPosition) = (anchorMin, anchorMax, delta, position);
        Place();
    }

    /// <summary>The corners in this object's own space: lower left, upper left, upper right, lower right.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        corners[0] = new(_rect.XMin, _rect.YMin, 0f);
        corners[1] = new(_rect.XMin, _rect.YMax, 0f);
        corners[2] = new(_rect.XMax, _rect.YMax, 0f);
        corners[3] = new(_rect.XMax, _rect.YMin, 0f);
    }

    /// <summary>The corners in the world, in the order of <see cref="GetLocalCorners"/>.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        for (int i = 0; i < 4; i++)
            corners[i] = TransformPoint(corners[i]);
    }

    public override void OnEnable() => NotifyParent();

    public override void OnDisable() => NotifyParent();

    internal override void OnParentChanged(bool keptWorldPlacement)
    {
        if (keptWorldPlacement)
            OnLocalPositionSet();
        Place(placeChildren: true);
        Canvas.NoteOrderChange(this);
        AnnounceHierarchyChange(this);
    }

    private protected override void OnChildrenChanged()
        => GameObject.Enabled<UIComponent>().ForEach(static element => element.OnChildrenChanged());

    private protected override void OnLocalPositionSet()
    {
        Vector3 position = LocalPosition;
        _anchoredPosition = new Vector2(position.X, position.Y) - AnchorPoint(Outer);
    }

    private Rect Outer => Parent is RectTransform parent ? parent._rect : default;

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value || !float.IsFinite(value.X) || !float.IsFinite(value.Y))
            return;
        field = value;
        Place();
    }

    private void Place(bool placeChildren = false)
    {
        Rect outer = Outer;
        Vector2 size = outer.Size * (_anchorMax - _anchorMin) + _sizeDelta;
        Vector2 position = AnchorPoint(outer) + _anchoredPosition;
        SetDerivedPosition(new(position, LocalPosition.Z));
        Rect rect = new(-size * Pivot, size);
        bool hasChanged = rect != _rect;
        _rect = rect;
        if (hasChanged || placeChildren)
        {
            foreach (Transform child in Children)
                (child as RectTransform)?.Place();
        }
        if (!hasChanged)
            return;
        GameObject.Enabled<UIComponent>().ForEach(static element => element.OnRectChanged());
    }

    private Vector2 AnchorPoint(Rect outer)
        => outer.Min + outer.Size * (_anchorMin + (_anchorMax - _anchorMin) * Pivot);

    private static void AnnounceHierarchyChange(Transform top)
    {
        top.GameObject.Enabled<UIComponent>().ForEach(static element => element.OnHierarchyChanged());
        for (int i = 0; i < top.ChildCount; i++)
            AnnounceHierarchyChange(top.GetChild(i));
    }

    /// <summary>A layout above counts its active children only.</summary>
    private void NotifyParent()
    {
        if (Parent is { IsActiveAndEnabled: true } parent)
            parent.NoteChildrenChange();
    }
}
