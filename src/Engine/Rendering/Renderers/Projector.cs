using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>Throws a material along its forward direction onto whatever stands in its way: shadows, marks on the ground.</summary>
[ForScripts]
public sealed class Projector : Behaviour, IListed<Projector>
{
    private static readonly int MatrixId = Shader.PropertyToId("_Projector"), PartId = Shader.PropertyToId("_ProjectorPart");

    private readonly PropertySet _values = new();
    private bool _isMaterialOwn;

    [Saved]
    public Material? Material
    {
        get;
        set => (field, _isMaterialOwn) = (value, false);
    }

    /// <summary>The material, a copy of this projector's own from the first access on.</summary>
    public Material? OwnMaterial
    {
        get
        {
            if (!_isMaterialOwn && Material.Exists())
                (Material, _isMaterialOwn) = (new(Material), true);
            return Material;
        }
    }

    [Saved]
    public bool IsOrthographic { get; set; }

    /// <summary>Half of the height that an orthographic projector covers.</summary>
    [Saved]
    public float OrthographicSize { get; set; } = 10f;

    /// <summary>From top to bottom, in degrees.</summary>
    [Saved]
    public float FieldOfView { get; set; } = 60f;

    /// <summary>Width by height.</summary>
    [Saved]
    public float AspectRatio { get; set; } = 1f;

    [Saved]
    public float NearPlane { get; set; } = 0.1f;

    [Saved]
    public float FarPlane { get; set; } = 100f;

    /// <summary>The layers that it doesn't touch, a bit each.</summary>
    [Saved]
    public int IgnoredLayers { get; set; }

    /// <summary>The camera whose picture it throws, if any: nothing is drawn again where that shows nothing.</summary>
    [NotForScripts]
    public Camera? Source { get; set; }

    /// <summary>Draws again whatever the projector reaches, with its material.</summary>
    /// <param name="surfaces">How many items from the first on may be reached: what other projectors have added may not.</param>
    internal void Draw(DrawList list, int surfaces)
    {
        Rect part = Source.Exists() ? Source.SeenArea : new(0f, 0f, 1f, 1f);
        if (!Material.Exists() || part.Width <= 0f || part.Height <= 0f)
            return;
        Matrix4x4 worldToProjector = Transform.WorldToUnscaled * Matrix4x4.CreateScale(1f, 1f, -1f)
            * (IsOrthographic
                ? Projections.Orthographic(OrthographicSize, AspectRatio, NearPlane, FarPlane)
                : Projections.Perspective(FieldOfView, AspectRatio, NearPlane, FarPlane))
            * Matrix4x4.CreateScale(1f / part.Width, 1f / part.Height, 1f)
            * Matrix4x4.CreateTranslation((1f - part.XMin - part.XMax) / part.Width, (1f - part.YMin - part.YMax) / part.Height, 0f);
        _values.SetVector(PartId, new(part.X, part.Y, part.Width, part.Height));
        _values.SetMatrix(MatrixId, worldToProjector);
        Frustum reach = new(worldToProjector);
        for (int i = 0; i < surfaces; i++)
        {
            ref readonly DrawItem surface = ref list.Items[i];
            if (surface.Renderer is null || surface.Material.RenderQueue >= RenderQueue.FirstTransparent
                || (IgnoredLayers >> surface.Renderer.GameObject.Layer & 1) != 0 || !reach.Intersects(surface.Renderer.Bounds))
                continue;
            DrawItem item = surface;
            item.Material = Material;
            item.Overrides = _values;
            item.SortingOrder = short.MinValue; // before everything transparent
            list.Add(item);
        }
    }
}
