using Engine.Rendering.Drawing;
using Engine.UI.Elements;

namespace Engine.UI.Canvases;

/// <summary>Everything that is drawn on a canvas, in its order and put together into as few meshes as possible.</summary>
/// <remarks>A canvas below another one has a surface of its own only when it has a sorting order of its own.</remarks>
internal sealed class CanvasSurface(Canvas canvas) : IDisposable
{
    /// <summary>How many batches back an element looks for others like itself.</summary>
    private const int LookBack = 12;

    private readonly List<SurfaceElement> _elements = [];
    private readonly List<ClipArea> _clips = []; // as the elements, some may wait for their next use
    private readonly List<SurfaceBatch> _batches = []; // more than are in use; the rest waits for its next use
    private int _elementCount, _clipCount, _batchCount;
    private bool _isOrderNew; // since the last update of the meshes
    private bool _hasOvertaken; // an element is drawn before earlier ones, since it doesn't touch them
    private Vector2 _lowerLeft; // of the screen, in the canvas's own space

    /// <summary>Set when objects, groups or masks came, went or changed places.</summary>
    public bool IsOrderOutdated { get; set; } = true;

    /// <summary>All graphics that are switched on; later ones cover earlier ones.</summary>
    public ReadOnlySpan<SurfaceElement> Elements
        => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_elements)[.._elementCount];

    /// <summary>Brings the order of the elements up to date.</summary>
    public void RefreshOrder()
    {
        if (!IsOrderOutdated)
            return;
        IsOrderOutdated = false;
        _isOrderNew = true;
        Collect();
    }

    /// <summary>Brings the meshes up to date; what hasn't changed stays as it is.</summary>
    public void Update()
    {
        RefreshOrder();
        bool needsAll = _isOrderNew;
        _isOrderNew = false;
        if (_elementCount == 0)
        {
            _batchCount = 0;
            return;
        }

        Matrix4x4 worldToCanvas = canvas.Transform.WorldToLocal;
        Vector3 origin = canvas.IsRoot ? default : canvas.Root.Transform.InverseTransformPoint(canvas.Transform.Position);
        _lowerLeft = canvas.PixelRect.Size / -2f / canvas.ScaleFactor - new Vector2(origin.X, origin.Y);
        for (int i = 0; i < _clipCount; i++)
            _clips[i].Update(worldToCanvas);
        foreach (SurfaceElement element in Elements)
        {
            bool hasMoved = element.MoveCount != element.Transform.MoveCount, hasMesh = element.MeshVersion != element.Graphic.MeshVersion;
            if (!needsAll && !hasMoved && !hasMesh && element.Clip is not { HasChanged: true }
                && element.Drawn.Layer == (element.Batch is null ? 0 : element.Graphic.GameObject.Layer))
                continue;
            Matrix4x4 toCanvas = ToCanvas(element, worldToCanvas);
            element.MoveCount = element.Transform.MoveCount;
            element.MeshVersion = element.Graphic.MeshVersion;
            Rect bounds = element.Bounds;
            element.Bounds = ClipArea.Project(element.Graphic.MeshBounds, toCanvas);
            SurfaceElement.DrawnState state = element.CurrentState();
            needsAll |= state != element.Drawn || (_hasOvertaken && element.Bounds != bounds);
            element.Drawn = state;
            if (!needsAll && (hasMoved || hasMesh))
                element.Batch?.Write(element, toCanvas);
        }
        if (needsAll)
            FillBatches(worldToCanvas);
    }

    /// <summary>Adds the batches of the layers that are seen.</summary>
    /// <param name="sortPoint">The same for all batches that stand in front of each other in their order.</param>
    public void Draw(DrawList list, int layerMask, Vector3 sortPoint)
    {
        Matrix4x4 canvasToWorld = canvas.Transform.LocalToWorld;
        for (int i = 0; i < _batchCount; i++)
        {
            if ((layerMask & 1 << _batches[i].Layer) != 0)
                _batches[i].Draw(list, canvasToWorld, canvas.SortingOrder, sortPoint);
        }
    }

    /// <summary>Moves something that is neither turned nor scaled so that its pixels meet those of the screen.</summary>
    /// <param name="lowerLeft">The corner of the screen, in the space that the matrix leads to.</param>
    /// <param name="scale">Pixels per unit of that space.</param>
    internal static void PlaceOnWholePixels(ref Matrix4x4 matrix, Vector2 lowerLeft, float scale)
    {
        if (!IsUnturnedAndUnscaled(matrix))
            return;
        matrix.M41 = MathF.Round((matrix.M41 - lowerLeft.X) * scale) / scale + lowerLeft.X;
        matrix.M42 = MathF.Round((matrix.M42 - lowerLeft.Y) * scale) / scale + lowerLeft.Y;
    }

    public void Clear()
    {
        _elementCount = _clipCount = _batchCount = 0;
        _elements.Clear();
        _clips.Clear();
        IsOrderOutdated = true;
    }

    public void Dispose()
    {
        foreach (SurfaceBatch batch in _batches)
            batch.Dispose();
        _batches.Clear();
        _batchCount = 0;
    }

    private void Collect()
    {
        _elementCount = _clipCount = 0;
        if (canvas.HasSurface)
            Collect(canvas.Transform, AlphaAbove(canvas.Transform), clip: null, stencilDepth: 0);
        for (int i = _elementCount; i < _elements.Count; i++)
            _elements[i].Graphic = null!; // keeps nothing alive
    }

    private void Collect(Transform node, float alpha, ClipArea? clip, int stencilDepth)
    {
        if (!node.GameObject.ActiveInHierarchy)
            return;
        Graphic? graphic = null;
        Mask? mask = null;
        RectMask2D? rectMask = null;
        List<Component> components = node.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            if (!component.IsActiveAndEnabled)
                continue;
            switch (component)
            {
                case Graphic found:
                    graphic = found;
                    break;
                case CanvasGroup group:
                    alpha = (group.IgnoresParentGroups ? 1f : alpha) * Scalar.Clamp01(group.Alpha);
                    break;
                case RectMask2D found:
                    rectMask = found;
                    break;
                case Mask found:
                    mask = found;
                    break;
                case Canvas { OverridesSorting: true } other when other != canvas:
                    return;
            }
        }

        SurfaceElement? shape = null;
        if (graphic is not null)
        {
            bool isMaskable = graphic is MaskableGraphic { Maskable: true };
            StencilRole role = mask is null ? StencilRole.Content : mask.ShowMaskGraphic ? StencilRole.VisibleMask : StencilRole.HiddenMask;
            shape = Add(graphic, alpha, isMaskable ? clip : null, isMaskable || mask is not null ? stencilDepth : 0, role);
        }
        if (rectMask is not null)
            clip = Add(rectMask, clip);
        bool cuts = mask is not null && graphic is not null;
        for (int i = 0; i < node.ChildCount; i++)
            Collect(node.GetChild(i), alpha, clip, cuts ? stencilDepth + 1 : stencilDepth);
        if (cuts)
            Add(graphic!, alpha, shape!.Clip, stencilDepth + 1, StencilRole.EndOfMask);
    }

    private SurfaceElement Add(Graphic graphic, float alpha, ClipArea? clip, int stencilDepth, StencilRole role)
    {
        if (_elementCount == _elements.Count)
            _elements.Add(new());
        SurfaceElement element = _elements[_elementCount++];
        element.Graphic = graphic;
        element.Alpha = alpha;
        element.Clip = clip;
        element.StencilDepth = stencilDepth;
        element.Role = role;
        return element;
    }

    private ClipArea Add(RectMask2D mask, ClipArea? outer)
    {
        if (_clipCount == _clips.Count)
            _clips.Add(new());
        return _clips[_clipCount++].Of(mask, outer);
    }

    private void FillBatches(in Matrix4x4 worldToCanvas)
    {
        _batchCount = 0;
        _hasOvertaken = false;
        foreach (SurfaceElement element in Elements)
        {
            element.Batch = null;
            if (element.Drawn.Material is not null)
                BatchFor(element).Add(element, ToCanvas(element, worldToCanvas));
        }
    }

    private Matrix4x4 ToCanvas(SurfaceElement element, in Matrix4x4 worldToCanvas)
    {
        Matrix4x4 matrix = element.Transform.LocalToWorld * worldToCanvas;
        if (element.Graphic.StandsOnWholePixels && canvas.Root.Mode != CanvasMode.World)
            PlaceOnWholePixels(ref matrix, _lowerLeft, canvas.ScaleFactor);
        return matrix;
    }

    private static bool IsUnturnedAndUnscaled(in Matrix4x4 matrix)
        => MathF.Abs(matrix.M11 - 1f) + MathF.Abs(matrix.M22 - 1f) + MathF.Abs(matrix.M12) + MathF.Abs(matrix.M21) < 0.001f;

    /// <summary>The last batch of the same kind that nothing drawn since then stands in the way of, else a new one.</summary>
    private SurfaceBatch BatchFor(SurfaceElement element)
    {
        for (int i = _batchCount - 1; i >= Math.Max(0, _batchCount - LookBack); i--)
        {
            if (_batches[i].Takes(element))
            {
                _hasOvertaken |= i < _batchCount - 1;
                return _batches[i];
            }
            if (_batches[i].Blocks(element))
                break;
        }
        if (_batchCount == _batches.Count)
            _batches.Add(new());
        SurfaceBatch batch = _batches[_batchCount++];
        batch.Begin(element);
        return batch;
    }

    private static float AlphaAbove(Transform node)
    {
        float alpha = 1f;
        for (Transform? above = node.Parent; above is not null; above = above.Parent)
        {
            if (above.GameObject.GetComponent<CanvasGroup>() is not { IsActiveAndEnabled: true } group)
                continue;
            alpha *= Scalar.Clamp01(group.Alpha);
            if (group.IgnoresParentGroups)
                break;
        }
        return alpha;
    }
}
