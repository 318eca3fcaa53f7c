namespace Engine.Rendering.Meshes;

/// <summary>What the indices of a mesh part make.</summary>
public enum MeshTopology
{
    Triangles = 0,
    Lines = 3,
    LineStrip = 4,

    /// <summary>Dots. Unlit shaders draw each as a square that faces the camera, as wide as its first texture coordinate says.</summary>
    Points = 5,
}
