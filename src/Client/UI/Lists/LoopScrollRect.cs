using System.Collections;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Layout;

namespace Client.UI.Lists;

/// <summary>A scroll view for long lists (virtualised): it has only the cells that are seen.</summary>
/// <remarks>
/// Cells that scroll out are handed back to their pools, and those that scroll in are told the number of their row. A layout
/// group on the content places them. Whenever lines come or go before others, the content moves by as much, so that what
/// the player sees stays where it is.
/// </remarks>
[ForScripts]
[Unread("prefabSource")]
public abstract partial class LoopScrollRect : ScrollRect
{
    private int _firstIndex; // the row of the first cell
    private int _endIndex; // the row after the last cell
    private float _recycleMargin; // cells this far out of sight stay, so that lines at the edge don't come and go
    private float _spacing;
    private int _cellsPerLine;
    private int _knownCount; // of rows, at the last refresh

    /// <summary>Where the cells come from; none: the list stays as it is.</summary>
    public LoopScrollPrefabSource? prefabSource { get; set; } = new();

    /// <summary>The number of rows; below 0 for a list without end.</summary>
    public int totalCount;

    /// <summary>Whether the list begins at its far end, as a chat does.</summary>
    public bool reverseDirection;

    /// <summary>How far the content gives way when it is pulled past its end; 1 is usual.</summary>
    public float rubberScale = 1f;

    /// <summary>0 when the list runs to the right, 1 when it runs down.</summary>
    protected abstract int ListAxis { get; }

    protected abstract GridConstraint LineConstraint { get; }

    protected override float Give => rubberScale;

    private bool IsBounded => totalCount >= 0;

    private bool IsMoving => IsDragging || Velocity != Vector2.Zero;

    public override void OnCreate()
    {
        if (Content.Exists() && Content.GetComponent<GridLayoutGroup>() is { } grid && grid.Constraint != LineConstraint)
            Log.Error($"[{GetType().Name}] unsupported GridLayoutGroup constraint", this);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        _filledSize = 0f;
    }

    /// <summary>Fills the view anew, from a row on; from behind the last one, it shows the last ones.</summary>
    public void RefillCells(int offset = 0)
    {
        if (Begin(reverseDirection ? FromEnd(offset) : offset, "first") && Fill(atEnd: !reverseDirection) == 0f)
            FillGap();
    }

    /// <summary>Fills the view anew so that it ends some rows before the end.</summary>
    public void RefillCellsFromEnd(int offset = 0)
    {
        if (!Begin(reverseDirection ? offset : FromEnd(offset), "last"))
            return;
        float filled = Fill(atEnd: reverseDirection), surplus = filled - View.Rect.Size[ListAxis];
        if (filled == 0f)
            FillGap();
        else if (surplus > 0f)
            Shift(reverseDirection ? -surplus : surplus);
    }

    /// <summary>Tells all cells their rows again, after the data have changed.</summary>
    public void RefreshCells()
    {
        if (!IsActive)
            return;
        if (totalCount > 0 && _firstIndex >= totalCount && _firstIndex < _endIndex) // all rows that were seen are gone
        {
            (float row, float hidden, _) = Measure();
            StopMovement();
            JumpTo(reverseDirection ? hidden : MathF.Max(hidden, 0f), row);
            FillGap(); // rows may be smaller than those that are gone
            return;
        }
        while (IsBounded && _endIndex > totalCount && Content!.ChildCount > 0)
        {
            Return(Content.GetChild(Content.ChildCount - 1));
            _endIndex--;
        }
        if (totalCount == 0)
            _firstIndex = _endIndex = 0;
        for (int i = 0; i < Content!.ChildCount; i++)
            Refresh(Content.GetChild(i), _firstIndex + i);
        Rebuilds.LayOutNow(Content);
        _isStarved = false;
        if (_firstIndex < _endIndex)
            FillGap();
        if (totalCount != _knownCount) // else a listener that refreshes the list would be called for ever
            MarkNewContent();
        _knownCount = totalCount;
    }

    /// <summary>Empties the list.</summary>
    public void ClearCells()
    {
        ReturnAll();
        _firstIndex = _endIndex = totalCount = 0;
    }

    /// <summary>Glides until a row, counted from 0, is the first in the view.</summary>
    /// <param name="index">The row.</param>
    /// <param name="speed">In units a second.</param>
    public void SrollToCell(int index, float speed)
    {
        if (IsBounded && (index < 0 || index >= totalCount))
            Log.Warning($"invalid index {index}", this);
        else if (!(speed > 0f))
            Log.Warning($"invalid speed {speed}", this);
        else
        {
            StopAllRoutines();
            StartRoutine(ScrollToCell(index, speed));
        }
    }

    private int FromEnd(int offset) => IsBounded ? totalCount - offset : offset;

    /// <summary>Empties the view and sets the row to fill it from.</summary>
    private bool Begin(int index, string line)
    {
        if (prefabSource is null || !Content.Exists())
            return false;
        if (View.Rect.Size[ListAxis] <= 0f && !Rebuilds.IsRunning)
            Canvas.ForceUpdate(); // the panel has just been opened, and a layout around the list gives it its size
        StopMovement();
        StopAllRoutines();
        MeasureLines();
        index = IsBounded ? Math.Clamp(index, 0, totalCount) : index;
        if (IsBounded && index % _cellsPerLine != 0)
            Log.Warning($"Grid will become strange since we can't fill items in the {line} line", this);
        ReturnAll();
        _firstIndex = _endIndex = index;
        return true;
    }

    /// <summary>Adds lines until the view is full, and puts the content to its start.</summary>
    /// <returns>The extent of the lines.</returns>
    private float Fill(bool atEnd)
    {
        float filled = 0f, size = View.Rect.Size[ListAxis];
        while (filled < size && AddLine(atEnd) is > 0f and var extent)
            filled += extent;
        Rebuilds.LayOutNow(Content!);
        Vector2 change = Vector2.Zero;
        change[ListAxis] = -Content!.AnchoredPosition[ListAxis];
        ShiftContent(change);
        return filled;
    }

    private IEnumerator ScrollToCell(int index, float speed)
    {
        yield return null;
        while (true)
        {
            float step = Clock.FrameTime * speed;
            if (!IsDragging && step > 0f && IsActive)
            {
                float distance = DistanceTo(index, step);
                Shift(Math.Clamp(distance, -step, step));
                if (MathF.Abs(distance) < step)
                    break;
            }
            yield return null;
        }
        StopMovement();
    }

    /// <summary>How far the list has to run on until a row is first in the view, as far as it can.</summary>
    private float DistanceTo(int index, float step)
    {
        (float viewStart, float viewEnd) = Along(View.Rect);
        float distance = index < _firstIndex ? float.NegativeInfinity : float.PositiveInfinity;
        if (index >= _firstIndex && index < _endIndex)
        {
            (float cellStart, float cellEnd) = Along(BoxInView((RectTransform)Content!.GetChild(index - _firstIndex)));
            distance = reverseDirection ? cellEnd - viewEnd : cellStart - viewStart;
        }
        Cover(distance > 0f ? 2f * step : -2f * step); // more than this step needs, so that only the end of the list ends the way
        (float start, float end) = Along(ContentBox);
        return distance > 0f ? MathF.Min(distance, MathF.Max(end - viewEnd, 0f)) : MathF.Max(distance, MathF.Min(start - viewStart, 0f));
    }
}
