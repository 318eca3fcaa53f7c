/*
 * Measures and places children in a single row or column, with IsVertical telling which axis runs
 * along it. CalculateAlongAxis adds up needs along the line and takes the largest across it, then
 * stores the totals. PlaceAlongAxis reads those totals back to divide the actual size, so an axis
 * must be calculated before it is placed. The horizontal calculation comes first of all, since it
 * collects the children that the other steps go through.
 */
using Engine.Scene.Saving;

namespace Engine.UI.Layout;

/// <summary>The base of groups that lay out their children in one row or column.</summary>
[ForScripts]
public abstract class HorizontalOrVerticalLayoutGroup : LayoutGroup
{
    [Saved]
    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>Whether children share the width that is left over although they don't ask for it.</summary>
    [Saved]
    public bool ChildForceExpandWidth { get; set => Set(ref field, value); } = true;

    [Saved]
    public bool ChildForceExpandHeight { get; set => Set(ref field, value); } = true;

    /// <summary>Whether the group sets the children's widths; otherwise it only places them.</summary>
    [Saved]
    public bool ChildControlWidth { get; set => Set(ref field, value); } = true;

    [Saved]
    public bool ChildControlHeight { get; set => Set(ref field, value); } = true;

    /// <summary>Whether the children stand below each other.</summary>
    protected abstract bool IsVertical { get; }

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        CalculateAlongAxis(0);
    }

    public override void CalculateLayoutInputVertical() => CalculateAlongAxis(1);

    public override void SetLayoutHorizontal() => PlaceAlongAxis(0);

    public override void SetLayoutVertical() => PlaceAlongAxis(1);

    /// <summary>Works out what the group needs along an axis: the sum along its row, the largest child across it.</summary>
    private void CalculateAlongAxis(int axis)
    {
        float padding = axis == 0 ? Padding.Horizontal : Padding.Vertical;
        float min = padding, preferred = padding, flexible = 0f;
        // True for the width of a column and the height of a row, where children don't add up.
        bool isAcross = IsVertical == (axis == 0);
        foreach (RectTransform child in LayoutChildren)
        {
            (float childMin, float childPreferred, float childFlexible) = SizesOf(child, axis);
            if (isAcross)
            {
                min = MathF.Max(min, childMin + padding);
                preferred = MathF.Max(preferred, childPreferred + padding);
                flexible = MathF.Max(flexible, childFlexible);
            }
            else
            {
                min += childMin + Spacing;
                preferred += childPreferred + Spacing;
                flexible += childFlexible;
            }
        }
        // The loop adds a spacing after every child, so the last is taken off: three children of
        // 10 with spacing 5 give 45 - 5 = 40. An empty group added none and needs just its
        // padding.
        if (!isAcross && LayoutChildren.Count > 0)
        {
            min -= Spacing;
            preferred -= Spacing;
        }
        SetLayoutInput(min, MathF.Max(min, preferred), flexible, axis);
    }

    private void PlaceAlongAxis(int axis)
    {
        float size = RectTransform.Rect.Size[axis];
        bool controlsSize = axis == 0 ? ChildControlWidth : ChildControlHeight;
        float alignment = AlignmentOnAxis(axis);
        if (IsVertical == (axis == 0))
        {
            float inner = size - (axis == 0 ? Padding.Horizontal : Padding.Vertical);
            foreach (RectTransform child in LayoutChildren)
            {
                (float min, float preferred, float flexible) = SizesOf(child, axis);
                // A flexible child may fill the inner size, another stops at its preferred size,
                // and neither goes below its minimum even if it overflows. With inner 80, minimum
                // 20 and preferred 50 the result is 50, or 80 when flexible. The inner Max keeps
                // the upper limit from falling below the lower one, for which Math.Clamp throws.
                float required = Math.Clamp(inner, min, MathF.Max(min, flexible > 0f ? size : preferred));
                float start = StartOffset(axis, required);
                Put(child, axis, start, required, controlsSize, alignment);
            }
            return;
        }

        float position = axis == 0 ? Padding.Left : Padding.Top;
        // Both numbers include the padding. Surplus goes to the children by their flexible values,
        // 90 over values 1 and 2 giving 30 and 60; if none is flexible, the whole line is aligned
        // instead.
        float surplus = size - TotalPreferred(axis), flexibleShare = 0f;
        if (surplus > 0f && TotalFlexible(axis) == 0f)
            position = StartOffset(axis, TotalPreferred(axis) - (axis == 0 ? Padding.Horizontal : Padding.Vertical));
        else if (surplus > 0f)
            flexibleShare = surplus / TotalFlexible(axis);
        // Tells how far children can grow from minimum towards preferred size. With totals of 100
        // and 200 and a size of 150 it is 0.5, so a child with 20 and 60 gets 40. Equal totals
        // would divide by zero, and there is nothing to grow then.
        float betweenMinAndPreferred = TotalMin(axis) == TotalPreferred(axis)
            ? 0f
            : Scalar.Clamp01((size - TotalMin(axis)) / (TotalPreferred(axis) - TotalMin(axis)));
        foreach (RectTransform child in LayoutChildren)
        {
            (float min, float preferred, float flexible) = SizesOf(child, axis);
            float room = min + (preferred - min) * betweenMinAndPreferred + flexible * flexibleShare;
            Put(child, axis, position, room, controlsSize, alignment);
            // Advances by the room given, not by the child's own size, so a child that keeps its
            // size still takes up its whole share.
            position += room + Spacing;
        }
    }

    /// <summary>Fills the room with the child, or aligns a child that keeps its size in it.</summary>
    private static void Put(RectTransform child, int axis, float start, float room, bool controlsSize, float alignment)
    {
        float size = controlsSize ? room : child.Rect.Size[axis];
        SetChild(child, axis, start + (room - size) * alignment, size);
    }

    private (float Min, float Preferred, float Flexible) SizesOf(RectTransform child, int axis)
    {
        // A child whose size isn't controlled counts with its present size as both minimum and
        // preferred, so it is never planned smaller. Forced expansion raises the flexible value to
        // at least 1 even then, which widens the room around the child but not the child.
        bool controlsSize = axis == 0 ? ChildControlWidth : ChildControlHeight;
        bool forcesExpand = axis == 0 ? ChildForceExpandWidth : ChildForceExpandHeight;
        (float min, float preferred, float flexible) = controlsSize
            ? (LayoutSizes.Min(child, axis), LayoutSizes.Preferred(child, axis), LayoutSizes.Flexible(child, axis))
            : (child.Rect.Size[axis], child.Rect.Size[axis], 0f);
        return (min, preferred, forcesExpand ? MathF.Max(flexible, 1f) : flexible);
    }
}
