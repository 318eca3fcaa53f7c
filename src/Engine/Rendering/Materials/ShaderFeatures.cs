namespace Engine.Rendering.Materials;

/// <summary>Parts of a shader that the engine itself switches; each is the shader keyword of the same name in capitals.</summary>
[Flags]
internal enum ShaderFeatures
{
    None = 0,
    Bones = 1,
    Fog = 2,
    Shadows = 4,
    Lightmap = 8,
    LightmapDirection = 16,
    SoftShadows = 32,

    /// <summary>The normal of the last corner holds for the whole triangle; the device knows for which meshes that is so.</summary>
    Facets = 64,

    /// <summary>The bones are scaled unevenly, so that normals need a matrix of their own.</summary>
    UnevenBones = 128,

    /// <summary>Each vertex is a billboard of its own, see <see cref="Meshes.MeshTopology.Points"/>.</summary>
    Points = 256,

    /// <summary>With <see cref="Facets"/>: so does the colour of that corner.</summary>
    PlainFacets = 512,
    All = -1,
}
