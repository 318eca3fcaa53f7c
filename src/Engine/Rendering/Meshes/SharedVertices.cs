using System.Runtime.InteropServices;

namespace Engine.Rendering.Meshes;

/// <summary>
/// Every face of a hard-edged model has vertices of its own. These indices let faces share them wherever a shader can't tell
/// the difference, which spares most of the work for each vertex.
/// </summary>
internal static class SharedVertices
{
    /// <summary>For shaders that read nothing but positions.</summary>
    public static int[] OfPositions(Mesh mesh)
    {
        int[] twins = FindTwins(mesh, withColors: false);
        int[] indices = mesh.AllIndices.ToArray();
        foreach (ref int index in indices.AsSpan())
            index = twins[index];
        return indices;
    }

    /// <summary>For shaders that take the normal of a triangle from its last corner.</summary>
    /// <returns>None when the mesh isn't hard-edged throughout, or its faces have a texture.</returns>
    public static int[]? OfFaces(Mesh mesh)
    {
        if (!IsHardEdged(mesh))
            return null;
        int[] twins = FindTwins(mesh, withColors: true);
        int[] latest = new int[mesh.VertexCount]; // for the first of some twins: the one that was used last; near ones are still at hand
        Array.Fill(latest, -1);
        int[] indices = mesh.AllIndices.ToArray();
        for (int i = 0; i < indices.Length; i += 3)
        {
            Span<int> corners = indices.AsSpan(i, 3);
            int last = ChooseLast(corners);
            (int a, int b, int c) = (corners[(last + 1) % 3], corners[(last + 2) % 3], corners[last]);
            (corners[0], corners[1], corners[2]) = (Share(a), Share(b), HasNormalOf(c) ? Share(c) : latest[twins[c]] = c);
        }
        return indices;

        // The best one is there already; the next best would have to come anyway.
        int ChooseLast(ReadOnlySpan<int> corners)
        {
            int best = 0;
            for (int corner = 0; corner < 3; corner++)
            {
                if (HasNormalOf(corners[corner]))
                    return corner;
                if (latest[twins[corners[corner]]] < 0)
                    best = corner;
            }
            return best;
        }

        bool HasNormalOf(int vertex) => latest[twins[vertex]] is >= 0 and int other && mesh.Normals[other] == mesh.Normals[vertex];

        int Share(int vertex)
        {
            ref int known = ref latest[twins[vertex]];
            return known < 0 ? known = vertex : known;
        }
    }

    private static bool IsHardEdged(Mesh mesh)
    {
        ReadOnlySpan<Vector3> normals = mesh.Normals;
        if (normals.IsEmpty || !mesh.Tangents.IsEmpty)
            return false;
        for (int channel = 0; channel < 4; channel++)
        {
            if (!mesh.GetTexCoords(channel).IsEmpty)
                return false;
        }
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            if (mesh.GetSubMesh(part).Topology != MeshTopology.Triangles)
                return false;
        }
        ReadOnlySpan<int> indices = mesh.AllIndices;
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            if (normals[indices[i]] != normals[indices[i + 2]] || normals[indices[i + 1]] != normals[indices[i + 2]])
                return false;
        }
        return indices.Length % 3 == 0;
    }

    /// <summary>For each vertex the first one that lies at the same place and moves with the same bones.</summary>
    private static int[] FindTwins(Mesh mesh, bool withColors)
    {
        ReadOnlySpan<Vector3> positions = mesh.Vertices;
        ReadOnlySpan<BoneWeight> weights = mesh.BoneWeights;
        ReadOnlySpan<Color32> colors = withColors ? mesh.Colors : [];
        Dictionary<(Vector3, BoneWeight, Color32), int> first = new(positions.Length);
        int[] twins = new int[positions.Length];
        for (int i = 0; i < twins.Length; i++)
        {
            ref int twin = ref CollectionsMarshal.GetValueRefOrAddDefault(
                first, (positions[i], weights.IsEmpty ? default : weights[i], colors.IsEmpty ? default : colors[i]), out bool isKnown);
            if (!isKnown)
                twin = i;
            twins[i] = twin;
        }
        return twins;
    }
}
