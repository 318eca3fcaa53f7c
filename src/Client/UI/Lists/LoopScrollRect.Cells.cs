using Client.Res.Parking;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Layout;

namespace Client.UI.Lists;

/// <summary>How cells come and go. Distances count along the list, from its first row to its last.</summary>
public abstract partial class LoopScrollRect
{
    private float _filledSize; // of the view, when its rows were last looked at; 0 while it is hidden
    private bool _isStarved; // the source gave no cell, and would log that again each frame
    private int _emptied; // how often

    private int LineCount => (Content!.ChildCount + _cellsPerLine - 1) / _cellsPerLine;

    protected override void PrepareMove(Vector2 change) => Cover(ListAxis == 0 ? -change.X : change.Y);

    /// <summary>Sees to it that cells fill the view, now and after the list has run on, and hands back those that are far away.</summary>
    private void Cover(float distance)
    {
        if (!IsActive || (_firstIndex == _endIndex && !Open()))
            return;
        float size = View.Rect.Size[ListAxis];
        if (size > _filledSize)
        {
            if (_filledSize == 0f)
                Rebuilds.LayOutNow(Content!); // hidden cells have no sizes
            FillGap();
        }
        _filledSize = size;
        (float viewStart, float viewEnd) = Along(View.Rect);
        viewStart += MathF.Min(distance, 0f);
        viewEnd += MathF.Max(distance, 0f);
        (float start, float end) = Along(ContentBox);
        (int first, int last) = (_firstIndex, _endIndex);
        while (viewEnd > end && AddLine(atEnd: true) is > 0f and var added)
            end += added;
        while (viewEnd < end - _recycleMargin && DropLastLine() is > 0f and var dropped)
            end -= dropped;
        while (viewStart < start && AddLine(atEnd: false) is > 0f and var added)
            start -= added;
        while (viewStart > start + _recycleMargin && DropFirstLine() is > 0f and var dropped)
            start += dropped;
        if ((first, last) == (_firstIndex, _endIndex))
            return;
        Rebuilds.LayOutNow(Content!);
        MarkNewContent();
    }

    /// <summary>Fills a view that has too few rows: with those that follow, or else with earlier ones.</summary>
    private void FillGap()
    {
        (float viewStart, float viewEnd) = Along(View.Rect);
        (float start, float end) = Along(ContentBox);
        float length = end - start;
        Extend(atEnd: !reverseDirection);
        Extend(atEnd: reverseDirection);
        if (end - start > length)
            Shift(reverseDirection
                ? MathF.Min(MathF.Max(start - viewStart, 0f), end - viewEnd)
                : MathF.Max(MathF.Min(end - viewEnd, 0f), start - viewStart));

        void Extend(bool atEnd)
        {
            while (end - start < viewEnd - viewStart && AddLine(atEnd) is > 0f and var added)
                (start, end) = atEnd ? (start, end + added) : (start - added, end);
        }
    }

    /// <summary>Shows the first rows that come to a list which had none.</summary>
    private bool Open()
    {
        if (_cellsPerLine == 0 || _isStarved || (IsBounded && _endIndex >= totalCount) || View.Rect.Size[ListAxis] <= 0f)
            return false; // never filled, or still empty
        if (reverseDirection && IsBounded)
            _firstIndex = _endIndex = totalCount;
        return Fill(atEnd: !reverseDirection) > 0f;
    }

    /// <returns>How much longer the content is; 0 when the list has ended.</returns>
    private float AddLine(bool atEnd)
    {
        int lines = LineCount;
        float extent = AddCells(atEnd);
        if (LineCount == lines) // there was still room in the last line
            extent = AddCells(atEnd);
        _recycleMargin = MathF.Max(_recycleMargin, 1.5f * extent);
        Shift(atEnd != reverseDirection ? 0f : atEnd ? -extent : extent);
        return extent;
    }

    /// <summary>Adds cells up to the end of a line, or back to its beginning, also where the list was filled from within one.</summary>
    /// <returns>The extent of the line; 0 when there are no more cells.</returns>
    private float AddCells(bool atEnd)
    {
        float extent = 0f;
        int surplus = _firstIndex % _cellsPerLine;
        int missing = atEnd ? _cellsPerLine - Content!.ChildCount % _cellsPerLine : surplus > 0 ? surplus : _cellsPerLine;
        for (; missing > 0; missing--)
        {
            if ((IsBounded && (atEnd ? _endIndex >= totalCount : _firstIndex == 0))
                || Spawn(atEnd ? _endIndex : _firstIndex - 1, atStart: !atEnd) is not { } cell)
                break;
            if (atEnd)
                _endIndex++;
            else
                _firstIndex--;
            extent = MathF.Max(extent, ExtentOf(cell));
        }
        return extent;
    }

    /// <returns>How much shorter the content is.</returns>
    private float DropFirstLine()
    {
        if (IsMoving && IsBounded && _endIndex >= totalCount - 1) // the end would jump
            return 0f;
        float extent = 0f;
        for (int i = 0; i < _cellsPerLine && _firstIndex < _endIndex; i++)
        {
            extent = MathF.Max(extent, Drop(0));
            _firstIndex++;
        }
        Shift(reverseDirection ? 0f : -extent);
        return extent;
    }

    /// <inheritdoc cref="DropFirstLine"/>
    private float DropLastLine()
    {
        if ((IsMoving && IsBounded && _firstIndex < _cellsPerLine) || _firstIndex == _endIndex)
            return 0f;
        float extent = 0f;
        do
        {
            extent = MathF.Max(extent, Drop(Content!.ChildCount - 1));
            _endIndex--;
        }
        while (_endIndex % _cellsPerLine != 0 && _firstIndex < _endIndex);
        Shift(reverseDirection ? extent : 0f);
        return extent;
    }

    /// <summary>Lets the list run on, or back, without counting it as a movement.</summary>
    private void Shift(float distance)
    {
        Vector2 change = Vector2.Zero;
        change[ListAxis] = ListAxis == 0 ? -distance : distance;
        ShiftContent(change);
    }

    private RectTransform? Spawn(int index, bool atStart)
    {
        if (_isStarved || prefabSource?.GetObject(index)?.Transform is not RectTransform cell)
        {
            _isStarved = true;
            return null;
        }
        cell.SetParent(Content, keepWorldPlacement: false);
        if (atStart)
            cell.SiblingIndex = 0;
        cell.GameObject.SetActive(true);
        int emptied = _emptied;
        Refresh(cell, index);
        if (emptied != _emptied) // the script has filled the list anew from within, and that counts
            return null;
        Rebuilds.LayOutNow(Content!);
        return cell;
    }

    private static void Refresh(Transform cell, int index)
        => cell.GetComponent<PoolObject>()?.LuaDoFunc("RefreshCell", index + 1);

    /// <returns>The extent of the cell's line.</returns>
    private float Drop(int child)
    {
        var cell = (RectTransform)Content!.GetChild(child);
        float extent = ExtentOf(cell);
        Return(cell);
        return extent;
    }

    private void Return(Transform cell)
    {
        prefabSource?.ReturnObject(cell);
        if (cell.Parent != Content)
            return;
        cell.SetParent(null, keepWorldPlacement: false); // it came from no pool: the panel brought it along
        cell.GameObject.Destroy();
    }

    private void ReturnAll()
    {
        _emptied++;
        while (Content.Exists() && Content.ChildCount > 0)
            Return(Content.GetChild(Content.ChildCount - 1));
        _isStarved = false;
        MarkNewContent();
    }

    /// <summary>Asks the content's layout how cells form lines.</summary>
    private void MeasureLines()
    {
        GridLayoutGroup? grid = Content!.GetComponent<GridLayoutGroup>();
        _spacing = grid?.Spacing[ListAxis] ?? Content.GetComponent<HorizontalOrVerticalLayoutGroup>()?.Spacing ?? 0f;
        _cellsPerLine = grid?.ConstraintCount ?? 1;
        if (grid is { Constraint: GridConstraint.Flexible })
            Log.Warning("[LoopScrollRect] Flexible not supported yet", this);
    }

    private float ExtentOf(RectTransform cell)
    {
        if (Content!.GetComponent<GridLayoutGroup>() is { } grid)
            return _spacing + grid.CellSize[ListAxis];
        float preferred = LayoutSizes.Preferred(cell, ListAxis);
        return _spacing + (preferred > 0f ? preferred : cell.Rect.Size[ListAxis]);
    }

    private (float Start, float End) Along(Rect box) => ListAxis == 0 ? (box.XMin, box.XMax) : (-box.YMax, -box.YMin);
}
