/*
 * Arranges children in equal cells, row by row, or column by column under FixedRowCount. The
 * horizontal calculation collects the children and reports widths, and the vertical one derives
 * the rows from the width the rectangle has by then. Setting the horizontal layout gives children
 * their cell size, and setting the vertical layout places them on both axes. That order matters,
 * because a flexible grid knows its column count only once its width is set.
 */
using Engine.Scene.Saving;

namespace Engine.UI.Layout;

/// <summary>Lays out its children in cells of one size.</summary>
[ForScripts]
public class GridLayoutGroup : LayoutGroup
{
    [Saved]
    public Vector2 CellSize { get; set => Set(ref field, value); } = new(100f);

    [Saved]
    public Vector2 Spacing { get; set => Set(ref field, value); }

    [Saved]
    public GridConstraint Constraint { get; set => Set(ref field, value); }

    /// <summary>The number of columns or rows, at least 1.</summary>
    [Saved]
    public int ConstraintCount { get; set => Set(ref field, Math.Max(value, 1)); } = 2;

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        // A flexible grid can shrink to one column and prefers a nearly square shape: 10 children
        // give a root of about 3.16, so 4 columns.
        int count = LayoutChildren.Count;
        (int least, int preferred) = Constraint switch
        {
            GridConstraint.FixedColumnCount => (ConstraintCount, ConstraintCount),
            GridConstraint.FixedRowCount => (Lines(count, ConstraintCount), Lines(count, ConstraintCount)),
            _ => (1, (int)MathF.Ceiling(MathF.Sqrt(count))),
        };
        // The flexible size of -1 means no opinion, so LayoutSizes skips it.
        SetLayoutInput(Extent(0, least), Extent(0, preferred), -1f, 0);
    }

    public override void CalculateLayoutInputVertical()
    {
        int count = LayoutChildren.Count;
        int rows = Constraint switch
        {
            GridConstraint.FixedColumnCount => Lines(count, ConstraintCount),
            GridConstraint.FixedRowCount => ConstraintCount,
            _ => Lines(count, Fitting(0)),
        };
        SetLayoutInput(Extent(1, rows), Extent(1, rows), -1f, 1);
    }

    /// <summary>Sizes come first; the places need both extents.</summary>
    public override void SetLayoutHorizontal()
    {
        foreach (RectTransform child in LayoutChildren)
        {
            // Both sizes are set in the width pass, so the children's own height calculations
            // already see the final cell. The position 0 is provisional until SetLayoutVertical.
            SetChild(child, 0, 0f, CellSize.X);
            SetChild(child, 1, 0f, CellSize.Y);
        }
    }

    public override void SetLayoutVertical()
    {
        int count = LayoutChildren.Count;
        if (count == 0)
            return;
        bool fillsColumns = Constraint == GridConstraint.FixedRowCount;
        int perLine = Constraint == GridConstraint.Flexible ? Fitting(0) : ConstraintCount;
        // A single line that isn't full counts only its real cells, so alignment moves the block
        // that is there: 2 children with 3 per line make 2 columns and 1 row.
        int longest = Math.Min(perLine, count), lines = Lines(count, perLine);
        (int columns, int rows) = fillsColumns ? (lines, longest) : (longest, lines);
        Vector2 start = new(
            StartOffset(0, Extent(0, columns) - Padding.Horizontal),
            StartOffset(1, Extent(1, rows) - Padding.Vertical));
        for (int i = 0; i < count; i++)
        {
            (int line, int inLine) = Math.DivRem(i, perLine);
            (int column, int row) = fillsColumns ? (line, inLine) : (inLine, line);
            SetChild(LayoutChildren[i], 0, start.X + (CellSize.X + Spacing.X) * column, CellSize.X);
            SetChild(LayoutChildren[i], 1, start.Y + (CellSize.Y + Spacing.Y) * row, CellSize.Y);
        }
    }

    /// <summary>
    /// Rounds up, and gives 0 for no children. The sum is a long because perLine can be
    /// int.MaxValue, where an int would overflow.
    /// </summary>
    private static int Lines(int count, int perLine) => (int)((count + (long)perLine - 1) / perLine);

    /// <summary>How much room a number of cells takes, padding included.</summary>
    private float Extent(int axis, int cells)
        => (axis == 0 ? Padding.Horizontal : Padding.Vertical)
            + MathF.Max((CellSize[axis] + Spacing[axis]) * cells - Spacing[axis], 0f);

    /// <summary>How many cells fit into the rectangle, at least 1.</summary>
    private int Fitting(int axis)
    {
        float step = CellSize[axis] + Spacing[axis];
        // One spacing is added because the last cell needs none after it: width 320 without
        // padding, cells of 100 and spacing 10 give 330 / 110 = 3.
        float room = RectTransform.Rect.Size[axis] - (axis == 0 ? Padding.Horizontal : Padding.Vertical) + Spacing[axis];
        // The small addition keeps a rounding error from dropping a cell that just fits. A step of
        // zero or less has no limit, so everything goes into one line.
        return step <= 0f ? int.MaxValue : Math.Max(1, (int)MathF.Floor(room / step + 0.001f));
    }
}
