using System.Collections;
using Engine.WKit.Controls;
using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Stacks items of any size in a scroll view, and culls those that are out of sight. They are filled once and stay.</summary>
/// <remarks>An item's place is the upper left corner of its widget.</remarks>
[ForScripts]
public sealed class UIBetterGrid : ScriptComponent, IMeasuredContents
{
    private const int SmallestMargin = 20;

    [Saved]
    private List<Transform> _items = [];

    private WKScrollView? _view;
    private bool _isHorizontal;
    private Rect? _contents; // none: not measured since the last change
    private int _marginBefore = 36, _marginAfter = 36; // at the lower left and at the upper right edge

    /// <summary>Whether items beyond the edges of the panel are switched off.</summary>
    [Saved]
    public bool cullContent
    {
        get;
        set
        {
            if (field && !value) // nobody else would switch them on again
                _items.ForEach(static item => item.IfExists()?.GameObject.SetActive(true));
            field = value;
        }
    }

    Rect? IMeasuredContents.ContentRect => cullContent ? _contents ??= Measure() : null;

    public override void OnCreate() => Reposition();

    public override void OnDestroy()
    {
        LeaveView();
        _items.Clear();
    }

    /// <summary>Stacks the items anew and switches each on or off.</summary>
    public void Reposition()
    {
        _items.RemoveAll(static item => !item.Exists());
        _contents = null;
        if (!FindScrollView())
            return;
        Vector3 position = default;
        int smallest = SmallestMargin, largest = 0;
        foreach (Transform item in _items)
        {
            item.LocalPosition = position;
            position += StepOf(item);
            int size = (int)MathF.Abs(Along(StepOf(item)));
            (smallest, largest) = (Math.Min(smallest, size), Math.Max(largest, size));
        }
        if (cullContent)
            (_marginBefore, _marginAfter) = _isHorizontal ? (largest, smallest) : (smallest, largest); // items reach to the right and down
        Cull();
    }

    /// <summary>Adds an item at the end.</summary>
    /// <param name="reposition">Whether everything is laid out anew; not needed before the last of several.</param>
    public void AddChild(Transform item, bool reposition)
    {
        item.SetParent(Transform, keepWorldPlacement: false);
        if (_items.Count > 0 && _items[^1].Exists())
            item.LocalPosition = _items[^1].LocalPosition with { Z = 0f } + StepOf(_items[^1]);
        _items.Add(item);
        _contents = null;
        if (reposition)
            Reposition();
    }

    public void AddChildList(Transform[] items)
    {
        Log.Info($"AddChildList begTime:{Clock.RealTime}");
        foreach (Transform item in items)
            AddChild(item, reposition: false);
        Reposition();
        Log.Info($"AddChildList endTime:{Clock.RealTime}");
    }

    /// <summary>Adds an item at a place of the list; it stands before the first one until the next <see cref="Reposition"/>.</summary>
    /// <param name="index">From 0; any that isn't there adds it at the end.</param>
    public void InsertChild(Transform item, int index)
    {
        item.SetParent(Transform, keepWorldPlacement: false);
        if (_items.Count > 0 && _items[0].Exists())
            item.LocalPosition = _items[0].LocalPosition with { Z = 0f } - StepOf(item);
        _items.Insert(index >= 0 && index < _items.Count ? index : _items.Count, item);
        _contents = null;
    }

    /// <summary>Destroys an item.</summary>
    public void Remove(Transform? item)
    {
        if (item is null || !_items.Remove(item))
            return;
        item.IfExists()?.GameObject.Destroy();
        Reposition();
    }

    /// <inheritdoc cref="Remove"/>
    public void RemoveAt(int index) => Remove(GetChild(index));

    /// <summary>Destroys all items.</summary>
    public void RemoveAll()
    {
        foreach (Transform item in _items)
            item.IfExists()?.GameObject.Destroy();
        _items.Clear();
        Reposition();
    }

    /// <param name="index">From 0.</param>
    public Transform? GetChild(int index) => index >= 0 && index < _items.Count ? _items[index] : null;

    public int GetChildListCount() => _items.Count;

    /// <summary>The place of an item from 0; -1 when it isn't there.</summary>
    public int GetIndex(Transform? item) => item is null ? -1 : _items.IndexOf(item);

    public Transform[] GetChildList() => [.. _items];

    /// <summary>Scrolls an item into sight.</summary>
    /// <param name="index">From 0.</param>
    /// <param name="strength">See <see cref="WKSpringPanel.Strength"/>.</param>
    public void DragToMakeVisible(int index, float strength)
    {
        if (_view.Exists() && GetChild(index) is { } item && item.Exists())
            _view.ScrollIntoView(item, strength);
    }

    /// <summary>Shows the end of the contents, once they have been laid out.</summary>
    public void AutoScrollDown()
    {
        if (_view.Exists() && GameObject.ActiveInHierarchy)
            StartRoutine(ScrollDown(_view));
    }

    private static IEnumerator ScrollDown(WKScrollView view)
    {
        yield return Wait.FrameEnd;
        view.ContentPivot = WKPivot.BottomLeft;
        view.ResetPosition();
        yield return Wait.FrameEnd;
        view.ResetPosition();
    }

    private bool FindScrollView()
    {
        WKScrollView? view = GetComponentInParent<WKPanel>()?.GetComponent<WKScrollView>();
        if (view != _view)
        {
            LeaveView();
            _view = view;
            if (view is not null)
                (view.Panel.ClipMoved, view.RestrictWithinPanel) = (Cull, true);
        }
        _isHorizontal = view?.Movement == ScrollAxes.Horizontal;
        return view?.Movement is ScrollAxes.Horizontal or ScrollAxes.Vertical;
    }

    private void LeaveView()
    {
        if (_view.Exists() && _view.Panel.ClipMoved == Cull)
            _view.Panel.ClipMoved = null;
    }

    private float Along(Vector3 position) => _isHorizontal ? position.X : position.Y;

    /// <summary>The offset from an item to the next.</summary>
    private Vector3 StepOf(Transform item)
    {
        WKWidget? widget = item.GameObject.GetComponent<WKWidget>();
        return _isHorizontal ? new(widget?.Width ?? 0, 0f, 0f) : new(0f, -(widget?.Height ?? 0), 0f);
    }

    /// <summary>The box around all items, those that are switched off too.</summary>
    private Rect Measure()
    {
        Vector2 low = default, high = default;
        foreach (Transform item in _items)
        {
            if (!item.Exists() || item.GameObject.GetComponent<WKWidget>() is not { } widget)
                continue;
            Vector2 position = item.LocalPosition.AsVector2();
            Rect rect = widget.LocalRect;
            (low, high) = (Vector2.Min(low, position + rect.Min), Vector2.Max(high, position + rect.Max));
        }
        return Rect.FromMinMax(low, high);
    }

    private void Cull()
    {
        if (!cullContent || !_view.Exists())
            return;
        Rect seen = _view.Panel.LocalRect;
        float low = Along(ToGrid(seen.Min)) - _marginBefore, high = Along(ToGrid(seen.Max)) + _marginAfter;
        foreach (Transform item in _items)
        {
            if (!item.Exists() || WKEventCamera.IsPressed(item.GameObject))
                continue;
            float position = Along(item.LocalPosition);
            item.GameObject.SetActive(position > low && position < high);
        }
    }

    private Vector3 ToGrid(Vector2 point) => Transform.InverseTransformPoint(_view!.Panel.Transform.TransformPoint(new(point, 0f)));
}
