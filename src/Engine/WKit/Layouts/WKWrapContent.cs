using Engine.Scene.Saving;
using Engine.WKit.Panels;

namespace Engine.WKit.Layouts;

/// <summary>An endless list that recycles a few children: those that the panel's scrolling takes out of sight come back at the other end.</summary>
[ForScripts]
public sealed class WKWrapContent : WKContainer
{
    private readonly List<(Transform Child, int Index)> _items = [];

    /// <summary>The height of an item, or the width of one that stands beside the others.</summary>
    [Saved]
    public float ItemSize { get; set; } = 100f;

    /// <summary>Whether the items stand side by side instead of one below the other.</summary>
    [Saved]
    public bool IsHorizontal { get; set; }

    /// <summary>The first item of the list; equal to <see cref="LastIndex"/> for a list without end.</summary>
    [Saved]
    public int FirstIndex { get; set; }

    [Saved]
    public int LastIndex { get; set; }

    /// <summary>Tells that a child now stands for an item of the list, which has to be shown in it.</summary>
    public event Action<GameObject, int>? ItemPlaced;

    private bool IsEndless => FirstIndex == LastIndex;

    public override void OnStart() => Reposition();

    public override void OnLateFrame() => Wrap();

    /// <summary>Puts the children in their order at the beginning of the list.</summary>
    public override void Reposition()
    {
        _items.Clear();
        foreach (Transform child in Transform.Children)
        {
            _items.Add((child, 0));
            Place(_items.Count - 1, FirstIndex + _items.Count - 1);
        }
        Wrap();
    }

    private void Wrap()
    {
        if (_items.Count == 0 || ItemSize <= 0f || GetComponentInParent<WKPanel>() is not { } panel)
            return;
        Rect seen = panel.LocalRect;
        Vector3 center = Transform.InverseTransformPoint(panel.Transform.TransformPoint(new(seen.Center, 0f)));
        float middle = (IsHorizontal ? center.X : -center.Y) / ItemSize;
        for (int i = 0; i < _items.Count; i++)
        {
            (Transform child, int index) = _items[i];
            int next = index + (int)MathF.Round((middle - index) / _items.Count) * _items.Count;
            while (!IsEndless && next > LastIndex && next > index)
                next -= _items.Count;
            while (!IsEndless && next < FirstIndex && next < index)
                next += _items.Count;
            if (next != index && child.Exists())
                Place(i, next);
        }
    }

    private void Place(int item, int index)
    {
        Transform child = _items[item].Child;
        _items[item] = (child, index);
        float distance = index * ItemSize, z = child.LocalPosition.Z;
        child.LocalPosition = IsHorizontal ? new(distance, 0f, z) : new(0f, -distance, z);
        child.GameObject.SetActive(IsEndless || (index >= FirstIndex && index <= LastIndex));
        ItemPlaced?.Invoke(child.GameObject, index);
    }
}
