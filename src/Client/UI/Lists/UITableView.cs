using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Layout;

namespace Client.UI.Lists;

/// <summary>Shows a long grid of equal cells in a scroll view, with only the cells that are seen.</summary>
/// <remarks>
/// A grid on the view's content says how the cells lie. It is switched off, since the table places them itself. The owner
/// makes the cells, from those that <see cref="GetReUseCell"/> gives back as long as there are any.
/// </remarks>
[LateOrder(1)] // after the scroll view has moved
public sealed class UITableView : ScriptComponent
{
    /// <summary>Where cells wait out of sight; switching them off and on would cost more.</summary>
    private static readonly Vector2 Parked = new(1000f);

    /// <summary>The one on the same object when none is set.</summary>
    public ScrollRect? scrollRect;

    private readonly Dictionary<int, UITableViewCell> _shownCells = [];
    private readonly Queue<UITableViewCell> _freeCells = [];
    private GridLayoutGroup _grid = null!;
    private RectTransform _content = null!;
    private CellByIndexCallback? _cellByIndex;
    private TotalCellCallback? _totalCells;
    private int _axis; // of scrolling
    private int _cellCount;
    private float _scrollMinDistance = 20f; // before the cells are brought up to date; so much is also filled around the view
    private float _lastPosition; // of the content, when the cells were last brought up to date
    private float _alignOffset;
    private bool _isReady, _isReloadPending, _isRangeDirty;

    public delegate int TotalCellCallback();

    public delegate UITableViewCell? CellByIndexCallback(int index);

    private Vector2 ViewSize => (scrollRect!.Viewport.Exists() ? scrollRect.Viewport : scrollRect.RectTransform).Rect.Size;

    private int PerLine => Math.Max(_grid.ConstraintCount, 1);

    /// <summary>Takes over the scroll view. The first reload does so by itself.</summary>
    public void Init()
    {
        if (_isReady)
            return;
        scrollRect = scrollRect.Exists() ? scrollRect : GetComponent<ScrollRect>();
        if (scrollRect?.Content?.GetComponent<GridLayoutGroup>() is not { } grid)
            throw new InvalidOperationException($"{this} needs a scroll view whose content has a grid");
        _isReady = true;
        _grid = grid;
        _grid.Enabled = false;
        _content = scrollRect.Content;
        _axis = scrollRect.Horizontal ? 0 : 1;
        scrollRect.OnValueChanged.AddListener(OnScrollChanged);
    }

    public void SetCellByIndexCallback(CellByIndexCallback? callback) => _cellByIndex = callback;

    /// <summary>Names the function that gives the number of cells; it counts more than the number given to a reload.</summary>
    public void SetTotalCellCallback(TotalCellCallback? callback) => _totalCells = callback;

    /// <summary>Sets how far the content must move before cells come and go.</summary>
    public void SetScrollMinDis(float distance) => _scrollMinDistance = distance;

    /// <summary>Shows other cells, at the end of this frame.</summary>
    public void Reload(int count, bool keepPosition)
    {
        Init();
        _cellCount = count;
        _isReloadPending = true;
        if (!keepPosition)
            SetToTop();
    }

    /// <summary>The cell that has been free for the longest time; it is the caller's now.</summary>
    public UITableViewCell? GetReUseCell()
    {
        while (_freeCells.TryDequeue(out UITableViewCell? cell))
        {
            if (cell.Exists())
                return cell;
        }
        return null;
    }

    public UITableViewCell? GetCellWithIndex(int index) => _shownCells.GetValueOrDefault(index);

    public void SetToTop()
    {
        Init();
        MoveTo(0f);
    }

    public void SetToBot()
    {
        Init();
        MoveTo(_content.Rect.Size[_axis] - ViewSize[_axis]);
    }

    /// <summary>Moves a cell to the start of the view, even where the cells after it don't fill that.</summary>
    public void GoTo(int index)
    {
        Init();
        Rebuild();
        if (index >= 0 && index < _cellCount)
            MoveTo(MathF.Abs(PositionOf(index)[_axis]) * _content.LocalScale[_axis]);
    }

    /// <summary>Frees all cells.</summary>
    public void Reset()
    {
        foreach (int index in _shownCells.Keys.ToArray())
            Hide(index);
    }

    public override void OnLateFrame()
    {
        if (_isReloadPending)
            Rebuild();
        if (_isRangeDirty)
            ShowCells();
    }

    public override void OnDestroy()
    {
        if (_isReady && scrollRect.Exists())
            scrollRect.OnValueChanged.RemoveListener(OnScrollChanged);
    }

    private void OnScrollChanged(Vector2 position)
        => _isRangeDirty |= MathF.Abs(_content.AnchoredPosition[_axis] - _lastPosition) >= _scrollMinDistance;

    /// <param name="distance">How much of the content lies before the view.</param>
    private void MoveTo(float distance)
    {
        Vector2 position = _content.AnchoredPosition;
        position[_axis] = _axis == 0 ? -distance : distance;
        _content.AnchoredPosition = position;
        _isRangeDirty = true;
    }

    /// <summary>Frees all cells and gives the content its size.</summary>
    private void Rebuild()
    {
        Reset();
        _isReloadPending = false;
        _isRangeDirty = true;
        _cellCount = _totalCells?.Invoke() ?? _cellCount;

        Vector2 size = ViewSize;
        int across = 1 - _axis, lines = (_cellCount + PerLine - 1) / PerLine;
        size[_axis] = MathF.Max(size[_axis], lines * (_grid.CellSize + _grid.Spacing)[_axis] + PaddingOn(_axis));
        _content.SetSize(0, size.X);
        _content.SetSize(1, size.Y);
        float line = PaddingOn(across) + _grid.CellSize[across] * PerLine + _grid.Spacing[across] * (PerLine - 1);
        _alignOffset = _grid.ChildAlignment == TextAnchor.UpperLeft ? 0f : MathF.Max((size[across] - line) / 2f, 0f);
    }

    /// <summary>Frees the cells that have left the view and shows those that have entered it.</summary>
    private void ShowCells()
    {
        _isRangeDirty = false;
        _lastPosition = _content.AnchoredPosition[_axis];
        float step = (_grid.CellSize + _grid.Spacing)[_axis], cell = _grid.CellSize[_axis];
        if (_grid.CellSize.X < 0.01f || _grid.CellSize.Y < 0.01f || step <= 0f || _cellByIndex is null)
            return;
        float scale = _content.LocalScale[_axis];
        float start = (_axis == 0 ? -_lastPosition : _lastPosition) / scale - (_axis == 0 ? _grid.Padding.Left : _grid.Padding.Top);
        float end = start + (ViewSize[_axis] + _scrollMinDistance) / scale;
        start -= _scrollMinDistance / scale;
        int first = Math.Max((int)MathF.Floor((start - cell) / step) + 1, 0) * PerLine; // of the first line that isn't wholly before the view
        int last = Math.Min((int)MathF.Ceiling(end / step) * PerLine, _cellCount) - 1;
        foreach (int index in _shownCells.Keys.ToArray())
        {
            if (index < first || index > last)
                Hide(index);
        }
        for (int i = first; i <= last; i++)
        {
            if (!_shownCells.ContainsKey(i))
                Show(i);
        }
    }

    private void Show(int index)
    {
        if (_cellByIndex!(index) is not { } cell)
        {
            Log.Info($"cell by index cell == null{index}", this);
            return;
        }
        RectTransform rect = cell.RectTransform;
        if (rect.Parent != _content)
        {
            rect.SetParent(_content, keepWorldPlacement: false);
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0f, 1f);
            rect.LocalScale = Vector3.One;
            rect.SizeDelta = _grid.CellSize;
        }
        rect.AnchoredPosition = PositionOf(index);
        _shownCells[index] = cell;
    }

    private void Hide(int index)
    {
        if (!_shownCells.Remove(index, out UITableViewCell? cell) || !cell.Exists())
            return;
        cell.RectTransform.AnchoredPosition = Parked;
        _freeCells.Enqueue(cell);
    }

    private Vector2 PositionOf(int index)
    {
        (int line, int slot) = Math.DivRem(index, PerLine);
        Vector2 position = new Vector2(_grid.Padding.Left, _grid.Padding.Top)
            + (_grid.CellSize + _grid.Spacing) * (_axis == 0 ? new Vector2(line, slot) : new Vector2(slot, line));
        position[1 - _axis] += _alignOffset;
        return position with { Y = -position.Y };
    }

    private float PaddingOn(int axis) => axis == 0 ? _grid.Padding.Horizontal : _grid.Padding.Vertical;
}
