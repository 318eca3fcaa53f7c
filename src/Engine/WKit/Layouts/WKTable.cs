using Engine.Scene.Saving;
using Engine.WKit.Widgets;

namespace Engine.WKit.Layouts;

/// <summary>Puts the children into rows and columns that are as high and as wide as their widgets.</summary>
[ForScripts]
public sealed class WKTable : UILayout
{
    private readonly List<(Transform Child, Bounds Box)> _cells = [];
    private readonly List<float> _widths = [], _heights = [];
    private bool _isRepositionDue;

    /// <summary>Cells in a row; 0 for one row without end.</summary>
    [Saved]
    public int Columns { get; set; }

    /// <summary>Added on each side of every cell.</summary>
    [Saved]
    public Vector2 Padding { get; set; }

    public override bool repositionNow { set => _isRepositionDue |= value; }

    public override void OnStart() => Reposition();

    public override void OnLateFrame()
    {
        if (_isRepositionDue)
            Reposition();
    }

    public override void Reposition()
    {
        _isRepositionDue = false;
        _cells.Clear();
        _widths.Clear();
        _heights.Clear();
        foreach (Transform child in Transform.Children)
        {
            if (child.Exists() && child.GameObject.ActiveSelf)
                Measure(child);
        }
        float x = 0f, y = 0f;
        for (int i = 0; i < _cells.Count; i++)
        {
            (int row, int column) = CellOf(i);
            if (column == 0)
                (x, y) = (0f, row == 0 ? 0f : y - _heights[row - 1] - Padding.Y * 2f);
            (Transform child, Bounds box) = _cells[i];
            child.LocalPosition = new(x + Padding.X - box.Min.X, y - Padding.Y - box.Max.Y, child.LocalPosition.Z);
            x += _widths[column] + Padding.X * 2f;
        }
    }

    private (int Row, int Column) CellOf(int index) => Columns > 0 ? Math.DivRem(index, Columns) : (0, index);

    /// <summary>Finds out where a child reaches from its own place, and widens its row and column for it.</summary>
    private void Measure(Transform child)
    {
        Bounds box = WKTools.RelativeBounds(Transform, child, BoundsScope.ActiveSelf);
        box.Center = box.Size == Vector3.Zero ? Vector3.Zero : box.Center - child.LocalPosition; // one without widgets takes no room
        (int row, int column) = CellOf(_cells.Count);
        _cells.Add((child, box));
        if (column == _widths.Count)
            _widths.Add(0f);
        if (row == _heights.Count)
            _heights.Add(0f);
        _widths[column] = MathF.Max(_widths[column], box.Size.X);
        _heights[row] = MathF.Max(_heights[row], box.Size.Y);
    }
}
