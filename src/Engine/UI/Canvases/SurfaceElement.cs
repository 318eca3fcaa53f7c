using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Engine.UI.Canvases;

/// <summary>A graphic in its place in the drawing order of a surface, as it was drawn last.</summary>
internal sealed class SurfaceElement
{
    public Graphic Graphic = null!;

    /// <summary>Of all groups above, multiplied.</summary>
    public float Alpha;

    public ClipArea? Clip;

    /// <summary>How many stencil masks lie above.</summary>
    public int StencilDepth;

    public StencilRole Role;

    /// <summary>What the batch was filled from; when only the vertices differ, they are replaced in their place.</summary>
    public DrawnState Drawn;

    public int MeshVersion;

    /// <summary>As the transform had it then.</summary>
    public int MoveCount;

    /// <summary>The box around the mesh in the canvas's own space.</summary>
    public Rect Bounds;

    public SurfaceBatch? Batch;

    public int FirstVertex;

    public Transform Transform => Graphic.Transform;

    public DrawnState CurrentState()
    {
        UIMesh mesh = Graphic.Mesh;
        bool isVisible = mesh.IndexCount > 0
            && (Role != StencilRole.Content || Graphic.Tint.A * Alpha > 0f)
            && (Clip is null || Clip.Rect.Overlaps(Bounds));
        return isVisible
            ? new(Graphic.DrawnMaterial, Graphic.DrawnTexture, Graphic.AlphaTexture, Graphic.GameObject.Layer, mesh.VertexCount, mesh.IndexCount)
            : default;
    }

    /// <summary>All of what decides with whom an element is drawn together; the default value when it isn't seen.</summary>
    internal readonly record struct DrawnState(
        Material? Material, Texture? Texture, Texture? AlphaTexture, int Layer, int VertexCount, int IndexCount);
}
