using System.Runtime.InteropServices;

namespace Engine.Rendering.Drawing;

/// <summary>What shaders know of one drawn object.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct InstanceData
{
    /// <summary>The model matrix: from the mesh into the world. For a mesh that bends, its first number is that of the first bone.</summary>
    public BoneData LocalToWorld;

    /// <summary>The object's place in its lightmap: scale in x and y, then offset.</summary>
    public Vector4 Lightmap;

    /// <summary>What its material says for the property that the shader takes for each instance, see <see cref="Materials.Shader.InstancePropertyId"/>.</summary>
    public Vector4 Property;
}
