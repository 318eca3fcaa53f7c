namespace Engine.UI.Surfaces;

/// <summary>An interface element in its place in the drawing order of a surface, as it was drawn last.</summary>
internal sealed class SurfaceElement
{
    public Component Owner { get; private set; } = null!;

    public DrawnShape Shape { get; private set; } = null!;

    /// <summary>Multiplied with the element's own.</summary>
    public float Alpha { get; set; }

    /// <summary>None: nothing cuts it off.</summary>
    public ClipArea? Clip { get; set; }

    /// <summary>How many stencil masks lie above.</summary>
    public int StencilDepth { get; set; }

    public StencilRole Role { get; set; }

    /// <summary>The place in the drawing order, for surfaces that sort.</summary>
    public long Order { get; set; }

    public DrawnLook Drawn { get; set; }

    /// <summary>As the shape had it then.</summary>
    public int Version { get; set; }

    /// <summary>Of the triangles that the batch has.</summary>
    public int MeshVersion { get; set; }

    /// <summary>As the transform had it then.</summary>
    public int MoveCount { get; set; }

    /// <summary>The box around the mesh, in the surface's own space.</summary>
    public Rect Bounds { get; private set; }

    /// <summary>The box that is kept free of what would be drawn in the wrong order.</summary>
    /// <remarks>It holds all forms that the element has had in this place, so that a text whose length changes to and fro keeps its batch.</remarks>
    public Rect Reach { get; private set; }

    /// <summary>None while there is nothing to see.</summary>
    public SurfaceBatch? Batch { get; set; }

    public MeshRange Range { get; set; }

    public Color Tint => Shape.Tint * new Color(1f, 1f, 1f, Alpha);

    /// <summary>Takes over an element; what is known of the last one counts only for the same.</summary>
    public void Begin(Component owner, DrawnShape shape)
    {
        if (Shape != shape)
            (Range, MoveCount) = (default, -1);
        (Owner, Shape) = (owner, shape);
    }

    /// <summary>Keeps nothing alive until the next use.</summary>
    public void Forget() => (Owner, Shape, Drawn, Clip, Batch) = (null!, null!, default, null, null);

    /// <summary>Takes note of where the element lies; false when it leaves its reach.</summary>
    public bool MoveTo(Rect bounds, bool hasMoved)
    {
        Bounds = bounds;
        if (Reach.Encloses(bounds))
            return true;
        Reach = hasMoved ? bounds : Reach.Union(bounds);
        return false;
    }

    public DrawnLook CurrentLook()
    {
        bool isSeen = Shape.Mesh.IndexCount > 0
            && (Role != StencilRole.Content || Shape.Tint.A * Alpha > 0f)
            && (Clip is null || Clip.Rect.Overlaps(Bounds));
        return isSeen ? Shape.Look with { Layer = Owner.GameObject.Layer } : default;
    }
}
