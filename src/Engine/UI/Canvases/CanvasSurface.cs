/*
 * Walks the objects below a canvas and collects their graphics in drawing order, each with the
 * opacity, clip area and stencil depth that groups and masks above it leave. Update refreshes the
 * order, moves the clip areas to their masks and then updates the meshes; Draw only hands over the
 * batches as they stand, so Update has to come first.
 */
using Engine.Rendering.Drawing;
using Engine.UI.Elements;
using Engine.UI.Surfaces;

namespace Engine.UI.Canvases;

/// <summary>The graphics of a canvas, with the groups and masks above them.</summary>
/// <remarks>A canvas below another one has a surface of its own only when it has a sorting order of its own.</remarks>
internal sealed class CanvasSurface(Canvas canvas) : Surface(canvas, lookBack: 12), IDisposable
{
    private readonly List<(RectMask2D Mask, ClipArea? Outer, ClipArea Area)> _clips = []; // more than are in use; the rest waits for its next use
    private readonly List<CanvasBatch> _batches = []; // likewise
    private int _clipCount;

    /// <summary>Brings the meshes up to date.</summary>
    public void Update()
    {
        RefreshOrder();
        if (Elements.IsEmpty && Batches.IsEmpty)
            return;
        Matrix4x4 worldToCanvas = canvas.Transform.WorldToLocal;
        // Collect adds a mask before it visits the children, so an outer area has moved before an
        // inner one is cut by it. Entries from _clipCount on are left from an earlier collection.
        for (int i = 0; i < _clipCount; i++) // outer areas come first
        {
            (RectMask2D mask, ClipArea? outer, ClipArea area) = _clips[i];
            Rect rect = mask.RectTransform.Rect.Transform(mask.Transform.LocalToWorld * worldToCanvas);
            area.MoveTo(outer is null ? rect : rect.Intersect(outer.Rect));
        }
        UpdateMeshes(worldToCanvas, FindPixels());
    }

    /// <summary>Adds the batches of the layers that are seen.</summary>
    /// <param name="sortPoint">The same for all batches that stand in front of each other in their order.</param>
    public void Draw(DrawList list, int layerMask, Vector3 sortPoint)
    {
        Matrix4x4 canvasToWorld = canvas.Transform.LocalToWorld;
        foreach (CanvasBatch batch in Batches)
        {
            if ((layerMask & 1 << batch.Look.Layer) != 0)
                batch.Draw(list, canvasToWorld, canvas.SortingOrder, sortPoint);
        }
    }

    public override void Clear()
    {
        base.Clear();
        _clipCount = 0;
        _clips.Clear();
    }

    public void Dispose()
    {
        Clear();
        foreach (CanvasBatch batch in _batches)
            batch.Dispose();
        _batches.Clear();
    }

    protected override void Collect()
    {
        _clipCount = 0;
        // Without a surface of its own the canvas collects nothing, and the walk of the canvas
        // above takes its elements. Opacity comes down from above, but clip and stencil start
        // afresh.
        if (canvas.HasSurface)
            Collect(canvas.Transform, AlphaAbove(canvas.Transform), clip: null, stencilDepth: 0);
    }

    protected override SurfaceBatch BatchAt(int index)
    {
        // Expects rising indexes: one past the end makes a new batch, anything further throws.
        if (index == _batches.Count)
            _batches.Add(new());
        return _batches[index];
    }

    private void Collect(Transform node, float alpha, ClipArea? clip, int stencilDepth)
    {
        if (!node.GameObject.ActiveInHierarchy)
            return;
        Graphic? graphic = null;
        Mask? mask = null;
        RectMask2D? rectMask = null;
        foreach (Component component in node.GameObject.Enabled<Component>())
        {
            switch (component)
            {
                case Graphic found:
                    graphic = found;
                    break;
                case CanvasGroup group:
                    alpha *= Scalar.Clamp01(group.Alpha);
                    break;
                case RectMask2D found:
                    rectMask = found;
                    break;
                case Mask found:
                    mask = found;
                    break;
                // The other canvas collects this branch for its own surface. The walk starts at
                // this canvas, which therefore must not stop it.
                case Canvas { OverridesSorting: true } other when other != canvas:
                    return;
            }
        }

        SurfaceElement? shape = null;
        if (graphic is not null)
        {
            bool isMaskable = graphic is MaskableGraphic;
            StencilRole role = mask is null ? StencilRole.Content : mask.ShowMaskGraphic ? StencilRole.VisibleMask : StencilRole.HiddenMask;
            // A graphic that isn't maskable ignores clip and depth, unless it carries a mask: then
            // it needs its true depth, on which the bits for its children build.
            shape = Add(graphic, alpha, isMaskable ? clip : null, isMaskable || mask is not null ? stencilDepth : 0, role);
        }
        // Comes after the graphic was added, so the rectangle cuts the children but not the
        // graphic beside it.
        if (rectMask is not null)
            clip = Add(rectMask, clip);
        bool cuts = mask is not null && graphic is not null;
        for (int i = 0; i < node.ChildCount; i++)
            Collect(node.GetChild(i), alpha, clip, cuts ? stencilDepth + 1 : stencilDepth);
        // Draws the graphic again after the children to take back its stencil bit, which siblings
        // at the same depth use too. It needs the clip of the first drawing; clip may be the
        // children's by now.
        if (cuts)
            Add(graphic!, alpha, shape!.Clip, stencilDepth + 1, StencilRole.EndOfMask);
    }

    private SurfaceElement Add(Graphic graphic, float alpha, ClipArea? clip, int stencilDepth, StencilRole role)
    {
        SurfaceElement element = Add(graphic, graphic.Shape);
        (element.Alpha, element.Clip, element.StencilDepth, element.Role) = (alpha, clip, stencilDepth, role);
        return element;
    }

    private ClipArea Add(RectMask2D mask, ClipArea? outer)
    {
        if (_clipCount == _clips.Count)
            _clips.Add((mask, outer, new()));
        ClipArea area = _clips[_clipCount].Area;
        _clips[_clipCount++] = (mask, outer, area);
        return area;
    }

    private PixelGrid FindPixels()
    {
        if (canvas.Root.Mode == CanvasMode.World)
            return default;
        float scale = canvas.ScaleFactor;
        Vector3 origin = canvas.IsRoot ? default : canvas.Root.Transform.InverseTransformPoint(canvas.Transform.Position);
        // The screen's lower left corner in canvas units, seen from the canvas. For 1920 x 1080
        // pixels at scale 2 that is (-480, -270); a canvas at (100, 50) in its root gets (-580,
        // -320).
        return new(canvas.PixelRect.Size / -2f / scale - new Vector2(origin.X, origin.Y), scale);
    }

    private static float AlphaAbove(Transform node)
    {
        float alpha = 1f;
        // Starts at the parent, as Collect applies the node's own group. Two groups of 0.5 give
        // 0.25.
        for (Transform? above = node.Parent; above is not null; above = above.Parent)
        {
            if (above.GameObject.GetComponent<CanvasGroup>() is { IsActiveAndEnabled: true } group)
                alpha *= Scalar.Clamp01(group.Alpha);
        }
        return alpha;
    }
}
