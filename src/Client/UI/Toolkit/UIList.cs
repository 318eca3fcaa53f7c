using Client.Res.Parking;
using Engine.WKit;
using Engine.WKit.Controls;
using Engine.WKit.Layouts;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Makes copies of one of its children and puts them into rows and columns that are as high and as wide as their widgets.</summary>
[ForScripts]
public sealed class UIList : UILayout
{
    /// <summary>Items in a row; 0 for one row without end.</summary>
    public int columns;

    public Direction direction;

    /// <summary>What the items are copies of: a child of the list.</summary>
    public GameObject? template;

    public int itemCount = 1;

    /// <summary>Whether the items take the template's name, and everything below them their number.</summary>
    public bool renameControl;

    /// <summary>Whether the list stays within what its panel shows.</summary>
    public bool keepWithinPanel;

    /// <summary>Added on each side of every item.</summary>
    public Vector2 padding;

    /// <summary>Called when everything has been laid out.</summary>
    [NotForScripts]
    public Action? onReposition;

    private readonly List<GameObject> _items = [];
    private readonly List<Bounds> _cells = [], _columnBounds = [], _rowBounds = [];
    private WKPanel? _panel;
    private bool _isReady;
    private bool _isRepositionDue;

    [Saved]
    private int _firstItem = -1; // the number of other children; they come first

    /// <summary>Which way the rows go.</summary>
    public enum Direction
    {
        Down,
        Up,
    }

    /// <summary>The items in their order.</summary>
    public IReadOnlyList<GameObject> children => _items;

    public override bool repositionNow
    {
        set
        {
            if (!value)
                return;
            _isRepositionDue = true;
            Enabled = true;
        }
    }

    public override void OnStart()
    {
        Prepare();
        Reposition();
        Enabled = false; // until somebody wants a new layout
    }

    public override void OnLateFrame()
    {
        if (_isRepositionDue)
            Reposition();
        Enabled = false;
    }

    public override void Reposition()
    {
        if (!_isReady && WKTools.IsActive(this))
        {
            _isRepositionDue = true; // the start will do it
            return;
        }
        Prepare();
        BuildItems();
        _isRepositionDue = false;
        if (_items.Count > 0)
        {
            GameObject.SetActive(true);
            PlaceItems();
        }
        if (keepWithinPanel && _panel.Exists())
        {
            _panel.ConstrainToBounds(Transform, immediate: true);
            _panel.GetComponent<WKScrollView>()?.UpdateScrollbars();
        }
        onReposition?.Invoke();
    }

    /// <summary>Brings the number of items in line with <see cref="itemCount"/>; they are there at once.</summary>
    public void Resize()
    {
        if (!_isReady && WKTools.IsActive(this))
            BuildItems();
        else
            Reposition();
    }

    /// <summary>Scrolls an item into sight.</summary>
    /// <param name="index">From 0.</param>
    /// <param name="strength">See <see cref="WKSpringPanel.Strength"/>.</param>
    public void DragToMakeVisible(int index, float strength)
    {
        if (index >= 0 && index < _items.Count && _items[index].Exists() && _panel.Exists())
            _panel.GetComponent<WKScrollView>()?.ScrollIntoView(_items[index].Transform, strength);
    }

    private static void AddNumber(Transform node, string number)
    {
        node.GameObject.Name += number;
        foreach (Transform child in node.Children)
            AddNumber(child, number);
    }

    /// <summary>Widens the box of a row or column, which always holds its own origin.</summary>
    private static void Enclose(List<Bounds> boxes, int index, Bounds cell)
    {
        while (boxes.Count <= index)
            boxes.Add(default);
        Bounds box = boxes[index];
        box.Encapsulate(cell);
        boxes[index] = box;
    }

    private void Prepare()
    {
        if (_isReady)
            return;
        _isReady = true;
        _panel = GetComponentInParent<WKPanel>();
    }

    private void BuildItems()
    {
        _items.Clear();
        if (_firstItem < 0)
            HideOthers();
        if (!template.Exists())
            return;
        if (template.Transform.Parent != Transform)
        {
            Log.Error("The template of a list must be its child", this);
            return;
        }
        template.SetActive(false);
        int count = Math.Clamp(itemCount, 0, PrefabPool.MostCopies);
        for (int number = Transform.ChildCount - _firstItem + 1; number <= count; number++)
            AddItem(template, number);
        for (int i = 0; i < count; i++)
        {
            GameObject item = Transform.GetChild(_firstItem + i).GameObject;
            item.SetActive(true);
            _items.Add(item);
        }
        while (Transform.ChildCount > _firstItem + count)
        {
            GameObject surplus = Transform.GetChild(Transform.ChildCount - 1).GameObject;
            surplus.SetActive(false);
            surplus.Transform.SetParent(null);
            surplus.Destroy();
        }
    }

    private void HideOthers()
    {
        _firstItem = Transform.ChildCount;
        for (int i = 0; i < _firstItem; i++)
        {
            GameObject child = Transform.GetChild(i).GameObject;
            if (child != template)
                child.Name = "_hidden";
            child.SetActive(false);
        }
    }

    private void AddItem(GameObject source, int number)
    {
        GameObject item = source.Clone(Transform);
        item.Name = $"{(renameControl ? source.Name : "item")}_{number}";
        item.Transform.LocalPosition = source.Transform.LocalPosition;
        item.Transform.LocalScale = source.Transform.LocalScale;
        if (!renameControl)
            return;
        foreach (Transform child in item.Transform.Children)
            AddNumber(child, $"_{number}");
    }

    private void PlaceItems()
    {
        _cells.Clear();
        _columnBounds.Clear();
        _rowBounds.Clear();
        for (int i = 0; i < _items.Count; i++)
        {
            Transform item = _items[i].Transform;
            Bounds cell = WKTools.RelativeBounds(item, item, BoundsScope.ActiveSelf);
            (cell.Center, cell.Size) = (cell.Center * item.LocalScale, cell.Size * Vector3.Abs(item.LocalScale));
            _cells.Add(cell);
            (int row, int column) = CellOf(i);
            Enclose(_columnBounds, column, cell);
            Enclose(_rowBounds, row, cell);
        }
        float x = 0f, y = 0f;
        for (int i = 0; i < _items.Count; i++)
        {
            (int row, int column) = CellOf(i);
            if (column == 0)
                (x, y) = (0f, row == 0 ? 0f : y + _rowBounds[row - 1].Size.Y + 2f * padding.Y);
            Bounds cell = _cells[i];
            float space = (_rowBounds[row].Size.Y - cell.Size.Y) / 2f + padding.Y; // each item stands in the middle of its row
            Transform item = _items[i].Transform;
            item.LocalPosition = new(
                x + padding.X - _columnBounds[column].Min.X,
                direction == Direction.Down ? -y - space - cell.Max.Y : y + space - cell.Min.Y,
                item.LocalPosition.Z);
            x += _columnBounds[column].Size.X + 2f * padding.X;
        }
    }

    private (int Row, int Column) CellOf(int index) => columns > 0 ? Math.DivRem(index, columns) : (0, index);
}
