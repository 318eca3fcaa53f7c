using System.Runtime.InteropServices;
using Engine.Rendering;
using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Engine.WKit.Panels;

/// <summary>The widgets of a panel in their drawing order, neighbours of one look put together into draw calls.</summary>
internal sealed class PanelSurface(WKPanel panel)
{
    private readonly List<PanelItem> _items = []; // more than are in use; the rest waits for its next use
    private readonly List<WKDrawCall> _drawCalls = [];
    private int _count;
    private int _treeVersion;
    private ClipEdges _clip;
    private float _pixelsPerUnit; // 0 without a root
    private Vector2 _lowerLeft; // of the screen, in the panel's own space

    /// <summary>Set when widgets came, went or changed places.</summary>
    public bool IsOrderOutdated { get; set; } = true;

    private Span<PanelItem> Items => CollectionsMarshal.AsSpan(_items)[.._count];

    /// <summary>Brings the draw calls up to date; what hasn't changed stays as it is.</summary>
    /// <param name="rank">The number of the next draw call, over all panels.</param>
    /// <param name="place">The next place in the drawing order of all widgets.</param>
    public void Update(ref int rank, ref int place)
    {
        bool needsAll = IsOrderOutdated || _treeVersion != panel.Transform.TreeVersion;
        if (needsAll)
            Collect();
        Matrix4x4 worldToPanel = panel.Transform.WorldToLocal;
        ClipEdges clip = ClipEdges.Of(panel);
        bool isClipNew = clip != _clip;
        _clip = clip;
        bool isScaleNew = FindPixels(worldToPanel);

        for (int i = 0; i < _count; i++)
        {
            PanelItem item = _items[i];
            WKWidget widget = item.Widget;
            widget.DrawnPlace = place++;
            widget.TakeAnchorTurn();
            if (isScaleNew && widget.StandsOnWholePixels)
                widget.MarkChanged();
            bool hasMoved = item.MoveCount != item.Transform.MoveCount, hasChanged = item.Version != widget.Version;
            if (!hasMoved && !hasChanged && !isClipNew && !needsAll && item.Drawn.Layer == (item.DrawCall is null ? 0 : widget.GameObject.Layer))
                continue;
            widget.RefreshMesh();
            Matrix4x4 toPanel = ToPanel(item, worldToPanel);
            item.MoveCount = item.Transform.MoveCount;
            item.Version = widget.Version;
            item.Bounds = ClipArea.Project(widget.Mesh.Bounds, toPanel);
            if (hasChanged || needsAll)
                item.Look = LookOf(widget);
            PanelItem.DrawnLook drawn = IsSeen(item) ? item.Look with { Layer = widget.GameObject.Layer } : default;
            needsAll |= drawn != item.Drawn;
            item.Drawn = drawn;
            if (needsAll || item.DrawCall is null)
                continue;
            if (item.VertexCount != widget.Mesh.VertexCount || item.IndexCount != widget.Mesh.IndexCount)
                item.DrawCall.IsOutdated = true;
            else if (hasMoved || hasChanged)
                item.DrawCall.Write(item, toPanel);
        }
        if (needsAll)
            FillAll(worldToPanel);
        else
            FillOutdated(worldToPanel);
        foreach (WKDrawCall drawCall in _drawCalls)
            drawCall.Prepare(panel, _clip, rank++);
    }

    public void Clear()
    {
        foreach (WKDrawCall drawCall in _drawCalls)
            drawCall.GiveBack();
        _drawCalls.Clear();
        _items.Clear();
        _count = 0;
        IsOrderOutdated = true;
    }

    private void Collect()
    {
        IsOrderOutdated = false;
        _treeVersion = panel.Transform.TreeVersion;
        _count = 0;
        Collect(panel.Transform);
        for (int i = _count; i < _items.Count; i++)
            _items[i].Widget = null!; // keeps nothing alive
        Items.Sort(static (one, other) =>
            one.Widget.Depth != other.Widget.Depth ? one.Widget.Depth.CompareTo(other.Widget.Depth) : one.Order.CompareTo(other.Order));
    }

    private void Collect(Transform node)
    {
        if (!node.GameObject.ActiveInHierarchy)
            return;
        int first = _count;
        List<Component> components = node.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is WKPanel other && other != panel)
            {
                _count = first;
                return;
            }
            if (components[i] is WKWidget { IsInPanel: true } widget)
                Add(widget);
        }
        for (int i = 0; i < node.ChildCount; i++)
            Collect(node.GetChild(i));
    }

    private void Add(WKWidget widget)
    {
        if (_count == _items.Count)
            _items.Add(new());
        PanelItem item = _items[_count];
        (item.Widget, item.Order) = (widget, _count++);
    }

    /// <summary>Finds out how the panel lies on the pixels of the screen; true when they have another size than before.</summary>
    private bool FindPixels(in Matrix4x4 worldToPanel)
    {
        WKRoot? root = panel.GetComponentInParent<WKRoot>();
        float before = _pixelsPerUnit;
        _pixelsPerUnit = root?.PixelsPerUnit ?? 0f;
        if (root is not null)
        {
            Vector3 corner = root.Transform.TransformPoint(new(WKEventCamera.ScreenSize / -2f / _pixelsPerUnit, 0f));
            _lowerLeft = Vector3.Transform(corner, worldToPanel).AsVector2();
        }
        return _pixelsPerUnit != before;
    }

    private Matrix4x4 ToPanel(PanelItem item, in Matrix4x4 worldToPanel)
    {
        Matrix4x4 matrix = item.Transform.LocalToWorld * worldToPanel;
        if (item.Widget.StandsOnWholePixels && _pixelsPerUnit > 0f)
            CanvasSurface.PlaceOnWholePixels(ref matrix, _lowerLeft, _pixelsPerUnit);
        return matrix;
    }

    private bool IsSeen(PanelItem item)
        => item.Look.Material is not null && item.Widget.Mesh.IndexCount > 0 && item.Widget.Alpha > 0f && _clip.Rect.Overlaps(item.Bounds);

    private static PanelItem.DrawnLook LookOf(WKWidget widget)
    {
        if (widget.MainTexture is not { } texture)
            return default;
        Texture? alpha = widget.AlphaTexture;
        return new(widget.Material ?? (alpha is null ? Graphic.DefaultMaterial : Graphic.SplitAlphaMaterial), texture, alpha, widget.GameObject.Layer);
    }

    private void FillAll(in Matrix4x4 worldToPanel)
    {
        int used = 0;
        WKDrawCall? current = null;
        foreach (PanelItem item in Items)
        {
            item.DrawCall = null;
            if (item.Drawn.Material is null)
                continue;
            if (current is null || current.Look != item.Drawn)
            {
                if (used == _drawCalls.Count)
                    _drawCalls.Add(WKDrawCall.Take("toolkit draw call"));
                current = _drawCalls[used++];
                current.Begin(item.Drawn);
            }
            current.Add(item, ToPanel(item, worldToPanel));
        }
        for (int i = _drawCalls.Count - 1; i >= used; i--)
        {
            _drawCalls[i].GiveBack();
            _drawCalls.RemoveAt(i);
        }
    }

    /// <summary>Fills those draw calls anew in which a widget has more or fewer vertices than before.</summary>
    private void FillOutdated(in Matrix4x4 worldToPanel)
    {
        WKDrawCall? current = null;
        foreach (PanelItem item in Items)
        {
            if (item.DrawCall is null || (item.DrawCall != current && !item.DrawCall.IsOutdated))
                continue;
            if (item.DrawCall != current)
            {
                current = item.DrawCall;
                current.Begin(item.Drawn);
            }
            current.Add(item, ToPanel(item, worldToPanel));
        }
    }
}
