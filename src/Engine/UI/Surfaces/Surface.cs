using System.Runtime.InteropServices;

namespace Engine.UI.Surfaces;

/// <summary>Interface elements in their drawing order, put together into as few meshes as possible.</summary>
/// <param name="owner">The elements lie on its object and below.</param>
/// <param name="lookBack">How many batches back an element looks for others like itself.</param>
internal abstract class Surface(Component owner, int lookBack)
{
    private readonly List<SurfaceElement> _elements = []; // more than are in use; the rest waits for its next use
    private readonly List<SurfaceBatch> _batches = [];
    private int _count;
    private int _treeVersion; // when they were collected
    private bool _isOrderNew; // since the last update of the meshes
    private bool _hasOvertaken; // an element is drawn before earlier ones, since it doesn't touch them

    /// <summary>Whether elements came, went or changed places. Set when they did so without a change of the tree.</summary>
    public bool IsOrderOutdated { get => field || _treeVersion != owner.Transform.TreeVersion; set; } = true;

    /// <summary>All elements that are switched on; later ones cover earlier ones.</summary>
    public Span<SurfaceElement> Elements => CollectionsMarshal.AsSpan(_elements)[.._count];

    /// <summary>In their drawing order.</summary>
    protected ReadOnlySpan<SurfaceBatch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>Brings the order of the elements up to date.</summary>
    public void RefreshOrder()
    {
        if (!IsOrderOutdated)
            return;
        IsOrderOutdated = false;
        _treeVersion = owner.Transform.TreeVersion;
        _isOrderNew = true;
        _count = 0;
        Collect();
        for (int i = _count; i < _elements.Count; i++)
            _elements[i].Forget();
    }

    public virtual void Clear()
    {
        _count = 0;
        _elements.Clear();
        ClearBatches(0, _batches.Count);
        _batches.Clear();
        IsOrderOutdated = true;
    }

    /// <summary>Adds all elements that are switched on.</summary>
    protected abstract void Collect();

    /// <summary>Gives the batch of a number, which is empty or may be emptied.</summary>
    protected abstract SurfaceBatch BatchAt(int index);

    protected SurfaceElement Add(Component owner, DrawnShape shape)
    {
        if (_count == _elements.Count)
            _elements.Add(new());
        SurfaceElement element = _elements[_count++];
        element.Begin(owner, shape);
        return element;
    }

    /// <summary>Brings the meshes up to date; what hasn't changed stays as it is.</summary>
    protected void UpdateMeshes(in Matrix4x4 worldToSurface, PixelGrid pixels)
    {
        bool needsAll = _isOrderNew;
        _isOrderNew = false;
        foreach (SurfaceElement element in Elements)
        {
            DrawnShape shape = element.Shape;
            Transform transform = element.Owner.Transform;
            bool hasMoved = element.MoveCount != transform.MoveCount, hasChanged = element.Version != shape.Version;
            if (!needsAll && !hasMoved && !hasChanged && element.Clip is not { HasChanged: true }
                && element.Drawn.Layer == (element.Batch is null ? 0 : element.Owner.GameObject.Layer))
                continue;
            Matrix4x4 toSurface = ToSurface(element, worldToSurface, pixels);
            (element.MoveCount, element.Version) = (transform.MoveCount, shape.Version);
            bool isInReach = element.MoveTo(shape.Bounds.Transform(toSurface), hasMoved);
            DrawnLook look = element.CurrentLook();
            needsAll |= _hasOvertaken && !isInReach;
            if (look != element.Drawn)
            {
                element.Drawn = look;
                needsAll = true;
            }
            if (!needsAll && (hasMoved || hasChanged) && element.Batch is { } batch)
                needsAll = !batch.TryWrite(element, toSurface, hasOnlyMoved: !hasChanged);
        }
        if (needsAll)
            Fill(worldToSurface, pixels);
    }

    private static Matrix4x4 ToSurface(SurfaceElement element, in Matrix4x4 worldToSurface, PixelGrid pixels)
    {
        Matrix4x4 matrix = element.Owner.Transform.LocalToWorld * worldToSurface;
        if (element.Shape.StandsOnWholePixels)
            pixels.Align(ref matrix);
        return matrix;
    }

    private void Fill(in Matrix4x4 worldToSurface, PixelGrid pixels)
    {
        int oldCount = _batches.Count;
        _batches.Clear();
        _hasOvertaken = false;
        foreach (SurfaceElement element in Elements)
        {
            element.Batch = null;
            if (element.Drawn.Material is not null)
                BatchFor(element).Add(element, ToSurface(element, worldToSurface, pixels));
        }
        ClearBatches(_batches.Count, oldCount);
    }

    private void ClearBatches(int start, int end)
    {
        for (int i = start; i < end; i++)
            BatchAt(i).Clear();
    }

    /// <summary>The last batch of the same kind that nothing drawn since then stands in the way of, else a new one.</summary>
    private SurfaceBatch BatchFor(SurfaceElement element)
    {
        int last = _batches.Count - 1, first = Math.Max(_batches.Count - lookBack, 0);
        for (int i = last; i >= first; i--)
        {
            if (_batches[i].Takes(element))
            {
                _hasOvertaken |= i < last;
                return _batches[i];
            }
            if (i > first && _batches[i].Blocks(element))
                break;
        }
        SurfaceBatch batch = BatchAt(_batches.Count);
        batch.Begin(element);
        _batches.Add(batch);
        return batch;
    }
}
