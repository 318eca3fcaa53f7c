using Engine.Scene.Saving;

namespace Engine.UI.Layout;

/// <summary>The base of components that lay out the children of their object.</summary>
[ForScripts]
public abstract class LayoutGroup : LayoutComponent, ILayoutElement, ILayoutController
{
    private readonly List<RectTransform> _layoutChildren = [];
    private Vector2 _min = Vector2.Zero, _preferred = Vector2.Zero, _flexible = Vector2.Zero;

    [Saved]
    public Padding Padding { get; set => Set(ref field, value ?? new()); } = new();

    [Saved]
    public TextAnchor ChildAlignment { get; set => Set(ref field, value); } = TextAnchor.UpperLeft;

    public virtual float MinWidth => _min.X;

    public virtual float PreferredWidth => _preferred.X;

    public virtual float FlexibleWidth => _flexible.X;

    public virtual float MinHeight => _min.Y;

    public virtual float PreferredHeight => _preferred.Y;

    public virtual float FlexibleHeight => _flexible.Y;

    public virtual int LayoutPriority => 0;

    /// <summary>The active children that take part, in their order; known from the horizontal calculation on.</summary>
    protected IReadOnlyList<RectTransform> LayoutChildren => _layoutChildren;

    /// <summary>Collects the children. Overrides call this first.</summary>
    public virtual void CalculateLayoutInputHorizontal()
    {
        _layoutChildren.Clear();
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.GetChild(i) is RectTransform { IsActiveAndEnabled: true } child && !IsIgnored(child))
                _layoutChildren.Add(child);
        }
    }

    public abstract void CalculateLayoutInputVertical();

    public abstract void SetLayoutHorizontal();

    public abstract void SetLayoutVertical();

    public override void OnRectChanged()
    {
        // Inside another group that one sets the size and lays this one out right after.
        if (RectTransform.Parent?.GetComponent<LayoutGroup>() is not { IsActiveAndEnabled: true })
            SetDirty();
    }

    public override void OnChildrenChanged() => SetDirty();

    public override void OnAnimationApplied() => SetDirty();

    /// <summary>Stores what the group needs along an axis, padding included.</summary>
    protected void SetLayoutInput(float min, float preferred, float flexible, int axis)
    {
        _min[axis] = min;
        _preferred[axis] = preferred;
        _flexible[axis] = flexible;
    }

    protected float TotalMin(int axis) => _min[axis];

    protected float TotalPreferred(int axis) => _preferred[axis];

    protected float TotalFlexible(int axis) => _flexible[axis];

    /// <summary>0 for left or top, 0.5 for the middle, 1 for right or bottom.</summary>
    protected float AlignmentOnAxis(int axis) => (axis == 0 ? (int)ChildAlignment % 3 : (int)ChildAlignment / 3) * 0.5f;

    /// <summary>Where content of a given size begins, counted from the left or top edge.</summary>
    protected float StartOffset(int axis, float contentSize)
    {
        float free = RectTransform.Rect.Size[axis] - contentSize - (axis == 0 ? Padding.Horizontal : Padding.Vertical);
        return (axis == 0 ? Padding.Left : Padding.Top) + free * AlignmentOnAxis(axis);
    }

    /// <summary>Sets place and size of a child along an axis; the place is counted from the left or top edge.</summary>
    protected static void SetChild(RectTransform child, int axis, float position, float size)
        => child.SetInsetAndSize(axis == 0 ? RectEdge.Left : RectEdge.Top, position, size);

    private static bool IsIgnored(RectTransform child)
    {
        foreach (ILayoutIgnorer ignorer in child.GameObject.Enabled<ILayoutIgnorer>())
        {
            if (ignorer.IgnoreLayout)
                return true;
        }
        return false;
    }
}
