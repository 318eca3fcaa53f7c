namespace Engine.Rendering.Meshes;

/// <summary>A part of a mesh that is drawn with its own material: a range of the index list.</summary>
[ForScripts]
public readonly record struct SubMesh(int Start, int Count, MeshTopology Topology = MeshTopology.Triangles);
