using Engine.Rendering.Meshes;

namespace Engine.UI.Surfaces;

/// <summary>Neighbouring elements that are drawn in one go.</summary>
/// <param name="name">Of the mesh.</param>
internal class SurfaceBatch(string name) : IDisposable
{
    private readonly AreaIndex _covered = new();
    private readonly MergedMesh _mesh = new(name);

    public DrawnLook Look { get; private set; }

    /// <summary>The box around everything in it, in the surface's own space.</summary>
    public Rect Area { get; private set; }

    public bool IsEmpty => _mesh.IsEmpty;

    /// <summary>With everything that was added and written.</summary>
    public Mesh Mesh => _mesh.Finish();

    /// <summary>Decides with the look who else is taken.</summary>
    protected SurfaceElement First { get; private set; } = null!;

    public void Begin(SurfaceElement first)
    {
        Empty();
        (First, Look, Area) = (first, first.Drawn, first.Bounds);
    }

    /// <summary>Lets go of what was drawn last, such as large pictures.</summary>
    public virtual void Clear()
    {
        Empty();
        (First, Look) = (null!, default);
    }

    /// <summary>Whether an element can be drawn together with those that are here.</summary>
    public bool Takes(SurfaceElement element)
        => First.Role == StencilRole.Content && element.Role == StencilRole.Content
            && First.StencilDepth == element.StencilDepth && First.Clip == element.Clip && Look == element.Drawn;

    /// <summary>Whether drawing an element before this batch would change the picture.</summary>
    public bool Blocks(SurfaceElement element)
        => First.Role != StencilRole.Content || element.Role != StencilRole.Content || First.StencilDepth != element.StencilDepth
            || _covered.Overlaps(element.Reach);

    public void Add(SurfaceElement element, in Matrix4x4 toSurface)
    {
        element.Batch = this;
        element.Range = _mesh.Add(element.Shape.Mesh, toSurface, element.Tint, element.Range);
        element.MeshVersion = element.Shape.MeshVersion;
        _covered.Add(element.Reach);
        Area = Area.Union(element.Bounds);
    }

    /// <summary>Replaces what an element shows in its place; false when it has no room there.</summary>
    public bool TryWrite(SurfaceElement element, in Matrix4x4 toSurface, bool hasOnlyMoved)
    {
        Area = Area.Union(element.Bounds);
        if (hasOnlyMoved)
        {
            _mesh.Move(element.Range, element.Shape.Mesh, toSurface);
            return true;
        }
        DrawnShape shape = element.Shape;
        bool hasNewTriangles = element.MeshVersion != shape.MeshVersion;
        element.MeshVersion = shape.MeshVersion;
        return _mesh.TryWrite(element.Range, shape.Mesh, toSurface, element.Tint, hasNewTriangles);
    }

    public virtual void Dispose() => _mesh.Dispose();

    private void Empty()
    {
        _mesh.Clear();
        _covered.Clear();
    }
}
