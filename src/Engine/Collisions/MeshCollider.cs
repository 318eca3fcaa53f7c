using System.Runtime.CompilerServices;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>A collider with the triangles of a mesh: the given one, or the one that the object shows.</summary>
[ForScripts]
public sealed class MeshCollider : SurfaceCollider
{
    private static readonly ConditionalWeakTable<Mesh, Sorted> SortedMeshes = []; // shared by all colliders of a mesh

    /// <summary>Set it again after its triangles have changed.</summary>
    [Saved]
    public Mesh? SharedMesh { get; set => Set(ref field, value); }

    private protected override Surface? ReadSurface()
    {
        Mesh? mesh = SharedMesh ?? GetComponent<MeshFilter>()?.SharedMesh;
        if (!mesh.Exists())
            return null;
        if (!SortedMeshes.TryGetValue(mesh, out Sorted? sorted) || sorted.Version != mesh.Version || sorted.IndexVersion != mesh.IndexVersion)
            SortedMeshes.AddOrUpdate(mesh, sorted = new(mesh));
        return sorted.Triangles;
    }

    /// <summary>The triangles of a mesh as they were at some moment.</summary>
    private sealed class Sorted(Mesh mesh)
    {
        public int Version { get; } = mesh.Version;

        public int IndexVersion { get; } = mesh.IndexVersion;

        public TriangleMesh Triangles { get; } = new(mesh.Vertices, TrianglesOf(mesh), mesh.TexCoords);

        private static int[] TrianglesOf(Mesh mesh)
        {
            List<int> indices = [];
            for (int part = 0; part < mesh.SubMeshCount; part++)
            {
                if (mesh.GetSubMesh(part).Topology == MeshTopology.Triangles)
                    indices.AddRange(mesh.IndicesOf(part));
            }
            return [.. indices];
        }
    }
}
