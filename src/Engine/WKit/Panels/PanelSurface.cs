/*
 * Turns the widgets below one panel into sorted elements and keeps one pooled draw call for each
 * batch made of them. Update runs once per panel refresh: it renews the order if needed, moves the
 * shared clip area, lets the widgets follow their anchors and renew their shapes, then builds the
 * meshes and prepares the draw calls. Collect and BatchAt are the hooks through which the base
 * class asks for elements and batches.
 */
using Engine.UI.Surfaces;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Engine.WKit.Panels;

/// <summary>The widgets of a panel, sorted by their depths.</summary>
internal sealed class PanelSurface(WKPanel panel) : Surface(panel, lookBack: 1)
{
    private readonly List<WKDrawCall> _drawCalls = [];
    /// <summary>
    /// One object shared by all elements, so that moving it in Update clips them anew without
    /// collecting them again.
    /// </summary>
    private readonly ClipArea _seen = new();
    private float _pixelsPerUnit;

    /// <summary>Brings the draw calls up to date.</summary>
    /// <param name="rank">The number of the next draw call, over all panels.</param>
    /// <param name="drawIndex">The next place in the drawing order of all widgets.</param>
    public void Update(ref int rank, ref int drawIndex)
    {
        // Read before RefreshOrder, after which the flag may no longer tell that the order was
        // outdated.
        bool isOrderNew = IsOrderOutdated;
        RefreshOrder();
        Matrix4x4 worldToPanel = panel.Transform.WorldToLocal;
        ClipEdges clip = ClipEdges.Of(panel);
        _seen.MoveTo(clip.Rect);
        PixelGrid pixels = FindPixels(worldToPanel);
        bool isScaleNew = Fields.Change(ref _pixelsPerUnit, pixels.PixelsPerUnit);
        (bool isScreenNew, int frame) = (WKitSystem.Current.IsScreenNew, Clock.FrameCount);
        for (int i = 0; i < Elements.Length; i++) // an anchor may switch the panel off
        {
            // The panel has taken one number for itself: if that was 10, its widgets get 11, 12
            // and so on.
            var widget = (WKWidget)Elements[i].Owner;
            widget.DrawIndex = drawIndex++;
            widget.TakeAnchorTurn(isScreenNew, frame);
            // Has to come before RefreshShape, which would otherwise not learn that the pixel grid
            // changed.
            if (isScaleNew && widget.Shape.StandsOnWholePixels)
                widget.MarkChanged();
            widget.RefreshShape(isOrderNew);
        }
        UpdateMeshes(worldToPanel, pixels);
        // With five draw calls and three batches left, the last two go back before ranks are dealt
        // out.
        GiveBackFrom(Batches.Length);
        foreach (WKDrawCall drawCall in _drawCalls)
            drawCall.Prepare(panel, clip, rank++);
    }

    public override void Clear()
    {
        base.Clear();
        GiveBackFrom(0);
    }

    protected override void Collect()
    {
        Collect(panel.Transform);
        Elements.Sort(static (one, other) => one.Order.CompareTo(other.Order));
    }

    protected override SurfaceBatch BatchAt(int index)
    {
        // Grows by one at a time, so a new index has to follow directly on the last.
        if (index == _drawCalls.Count)
            _drawCalls.Add(WKDrawCall.Take("toolkit draw call"));
        return _drawCalls[index].Batch;
    }

    private void Collect(Transform node)
    {
        if (!node.GameObject.ActiveInHierarchy)
            return;
        List<Component> components = node.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            // Checked before any widget is added, since another panel's object and all below it
            // belong to that panel.
            if (components[i] is WKPanel other && other != panel)
                return;
        }
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is WKWidget { IsInPanel: true } widget)
                Add(widget);
        }
        for (int i = 0; i < node.ChildCount; i++)
            Collect(node.GetChild(i));
    }

    private void Add(WKWidget widget)
    {
        // Depth fills the upper half and outweighs the count: depth 1 as third element gives
        // 4294967298, and depth -1 stays below 0. No two are equal, so the sort needn't be stable.
        long order = ((long)widget.Depth << 32) + Elements.Length; // of one depth, the later in the tree covers
        // Alpha is copied here, which is why the panel's setter marks the order as changed.
        SurfaceElement element = Add(widget, widget.Shape);
        (element.Order, element.Alpha, element.Clip) = (order, panel.Alpha, _seen);
    }

    /// <summary>How the panel lies on the pixels of the screen.</summary>
    private PixelGrid FindPixels(in Matrix4x4 worldToPanel)
    {
        if (panel.GetComponentInParent<WKRoot>() is not { } root)
            return default;
        // The lower left corner of the screen in root units: 1920 by 1080 at 2 pixels per unit
        // gives (-480, -270).
        Vector3 corner = root.Transform.TransformPoint(new(WKEventCamera.ScreenSize / -2f / root.PixelsPerUnit, 0f));
        return new(Vector3.Transform(corner, worldToPanel).AsVector2(), root.PixelsPerUnit);
    }

    private void GiveBackFrom(int first)
    {
        for (int i = _drawCalls.Count - 1; i >= first; i--)
        {
            _drawCalls[i].GiveBack();
            _drawCalls.RemoveAt(i);
        }
    }
}
