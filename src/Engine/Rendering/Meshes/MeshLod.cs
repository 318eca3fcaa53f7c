using System.Runtime.InteropServices;

namespace Engine.Rendering.Meshes;

/// <summary>Makes the LOD that stands in for a mesh where its details are smaller than a pixel or two.</summary>
internal static class MeshLod
{
    /// <summary>How large a thing may be in the picture, in pixels, to be drawn as its LOD.</summary>
    public const float MostPixels = Cells * 2.5f;

    /// <summary>Meshes with fewer vertices cost next to nothing as they are.</summary>
    public const int FewestVertices = 1000;

    private const int Cells = 16;

    /// <summary>Vertex clustering: moves all vertices of a grid cell to one point, so that most triangles collapse.</summary>
    /// <returns>The mesh itself when that spares little.</returns>
    public static Mesh Of(Mesh mesh)
    {
        int[] cells = Sort(mesh, out List<Cell> contents);
        Mesh lod = mesh.Copy();
        Vector3[] positions = mesh.Vertices.ToArray();
        BoneWeight[] weights = mesh.BoneWeights.ToArray();
        for (int i = 0; i < positions.Length; i++)
        {
            Cell cell = contents[cells[i]];
            positions[i] = cell.Sum / cell.Count;
            if (weights.Length > 0)
                weights[i] = weights[cell.First];
        }
        lod.Vertices = positions;
        lod.BoneWeights = weights;
        lod.Bounds = mesh.Bounds;
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            if (mesh.GetSubMesh(part).Topology == MeshTopology.Triangles)
                lod.SetIndices(WithoutVanished(mesh.IndicesOf(part), cells), part: part);
        }
        if (lod.AllIndices.Length < mesh.AllIndices.Length * 0.7f)
        {
            lod.DropUnusedVertices();
            return lod;
        }
        lod.DestroyNow();
        return mesh;
    }

    /// <summary>Gives each vertex the number of its cell. Limbs that are only close to each other stay apart.</summary>
    private static int[] Sort(Mesh mesh, out List<Cell> contents)
    {
        Vector3 size = mesh.Bounds.Size;
        float edge = MathF.Max(MathF.Max(size.X, MathF.Max(size.Y, size.Z)) / Cells, float.Epsilon);
        ReadOnlySpan<Vector3> positions = mesh.Vertices;
        ReadOnlySpan<BoneWeight> weights = mesh.BoneWeights;
        int[] cells = new int[positions.Length];
        Dictionary<(int X, int Y, int Z, byte Bone), int> numbers = [];
        contents = [];
        for (int i = 0; i < positions.Length; i++)
        {
            Vector3 scaled = (positions[i] - mesh.Bounds.Min) / edge;
            ref int number = ref CollectionsMarshal.GetValueRefOrAddDefault(
                numbers, ((int)scaled.X, (int)scaled.Y, (int)scaled.Z, weights.IsEmpty ? (byte)0 : weights[i].Bone0), out bool isKnown);
            if (!isKnown)
            {
                number = contents.Count;
                contents.Add(new(i, default, 0));
            }
            cells[i] = number;
            Cell cell = contents[number];
            contents[number] = cell with { Sum = cell.Sum + positions[i], Count = cell.Count + 1 };
        }
        return cells;
    }

    private static int[] WithoutVanished(ReadOnlySpan<int> triangles, int[] cells)
    {
        List<int> left = [];
        for (int i = 0; i + 2 < triangles.Length; i += 3)
        {
            (int a, int b, int c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            if (cells[a] != cells[b] && cells[b] != cells[c] && cells[c] != cells[a])
                left.AddRange([a, b, c]);
        }
        return [.. left];
    }

    private readonly record struct Cell(int First, Vector3 Sum, int Count);
}
