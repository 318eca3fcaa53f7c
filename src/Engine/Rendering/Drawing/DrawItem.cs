using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Engine.Rendering.Drawing;

/// <summary>A part of a mesh that wants to be drawn for one camera.</summary>
public struct DrawItem
{
    public required Mesh Mesh;

    /// <summary>Which part of the mesh.</summary>
    public int Part;

    public required Material Material;

    /// <summary>From the mesh into the world.</summary>
    public required Matrix4x4 Matrix;

    /// <summary>Values that go before the material's, for this draw only.</summary>
    public PropertySet? Overrides;

    /// <summary>Higher numbers are drawn later, before render queue and distance are looked at.</summary>
    public int SortingOrder;

    /// <summary>Replaces the material's <see cref="Materials.RenderQueue"/>.</summary>
    public int? Queue;

    /// <summary>Where the thing stands when transparent things are put in order; none: the middle of the mesh.</summary>
    /// <remarks>Things at one and the same point are drawn in the order in which they were added.</remarks>
    public Vector3? SortPoint;

    /// <summary>From <see cref="DrawList.AddBones"/>, for a mesh that bends with its bones.</summary>
    public int? FirstBone;

    /// <summary>The renderer it belongs to, which knows about shadows and lightmaps.</summary>
    public Renderer? Renderer;
}
