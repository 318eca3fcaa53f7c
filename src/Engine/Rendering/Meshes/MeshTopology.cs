namespace Engine.Rendering.Meshes;

/// <summary>What the indices of a mesh part make.</summary>
public enum MeshTopology
{
    Triangles = 0,
    Lines = 3,
    LineStrip = 4,
    Points = 5,
}
