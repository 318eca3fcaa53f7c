using System.Runtime.InteropServices;

namespace Engine.Rendering.Meshes;

/// <summary>
/// Every face of a hard-edged model has vertices of its own. These indices let faces share them wherever a shader can't tell
/// the difference, which spares most of the work for each vertex.
/// </summary>
internal static class SharedVertices
{
    /// <summary>Fewer flat faces would cost more than they spare when round ones beside them need a draw of their own.</summary>
    private const int FewestFaces = 500;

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
    /// <param name="mesh">Stays as it is.</param>
    /// <param name="flat">For each part how many indices can be drawn so; those of its round surfaces follow them.</param>
    /// <param name="arePlain">Whether each of these triangles has one colour, which can be taken from its last corner, too.</param>
    /// <returns>None when that is nothing.</returns>
    public static int[]? OfFaces(Mesh mesh, out int[] flat, out bool arePlain)
    {
        flat = new int[mesh.SubMeshCount];
        arePlain = true;
        if (!HasFaces(mesh))
            return null;
        int[] indices = mesh.AllIndices.ToArray();
        for (int part = 0; part < flat.Length; part++)
            flat[part] = PutFlatFirst(PartOf(part), mesh.Normals);
        if (Array.TrueForAll(flat, static count => count == 0))
            return null;
        for (int part = 0; part < flat.Length; part++)
            arePlain &= HaveOneColorEach(PartOf(part)[..flat[part]], mesh.Colors);
        int[] twins = FindTwins(mesh, withColors: !arePlain);
        int[] latest = new int[mesh.VertexCount]; // for the first of some twins: the one that was used last; near ones are still at hand
        Array.Fill(latest, -1);
        Dictionary<(int Twin, Vector3 Normal, Color32 Color), int> round = []; // the first vertex of a round surface that looks so
        for (int part = 0; part < flat.Length; part++)
        {
            Span<int> faces = PartOf(part)[..flat[part]];
            for (int i = 0; i < faces.Length; i += 3)
            {
                Span<int> corners = faces.Slice(i, 3);
                int last = ChooseLast(corners);
                (int a, int b, int c) = (corners[(last + 1) % 3], corners[(last + 2) % 3], corners[last]);
                (corners[0], corners[1], corners[2]) = (Share(a), Share(b), HasLookOf(c) ? Share(c) : latest[twins[c]] = c);
            }
            foreach (ref int corner in PartOf(part)[faces.Length..])
            {
                ref int first = ref CollectionsMarshal.GetValueRefOrAddDefault(round, (twins[corner], mesh.Normals[corner], ColorOf(corner)), out bool isKnown);
                corner = isKnown ? first : first = corner;
            }
        }
        return indices;

        Span<int> PartOf(int part) => indices.AsSpan(mesh.GetSubMesh(part).Start, mesh.GetSubMesh(part).Count);

        // The best one is there already; the next best would have to come anyway.
        int ChooseLast(ReadOnlySpan<int> corners)
        {
            int best = 0;
            for (int corner = 0; corner < 3; corner++)
            {
                if (HasLookOf(corners[corner]))
                    return corner;
                if (latest[twins[corners[corner]]] < 0)
                    best = corner;
            }
            return best;
        }

        bool HasLookOf(int vertex)
            => latest[twins[vertex]] is >= 0 and int other && mesh.Normals[other] == mesh.Normals[vertex] && ColorOf(other) == ColorOf(vertex);

        Color32 ColorOf(int vertex) => mesh.Colors.IsEmpty ? default : mesh.Colors[vertex];

        int Share(int vertex)
        {
            ref int known = ref latest[twins[vertex]];
            return known < 0 ? known = vertex : known;
        }
    }

    /// <summary>Whether the mesh consists of triangles with normals.</summary>
    private static bool HasFaces(Mesh mesh)
    {
        if (mesh.Normals.IsEmpty)
            return false;
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            if (mesh.GetSubMesh(part) is not { Topology: MeshTopology.Triangles, Count: var count } || count % 3 != 0)
                return false;
        }
        return true;
    }

    /// <summary>Puts the triangles with one normal before the round ones, and returns how many indices they have.</summary>
    private static int PutFlatFirst(Span<int> triangles, ReadOnlySpan<Vector3> normals)
    {
        List<int> round = [];
        int flat = 0;
        for (int i = 0; i < triangles.Length; i += 3)
        {
            (int a, int b, int c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            if (normals[a] != normals[c] || normals[b] != normals[c])
            {
                round.AddRange([a, b, c]);
                continue;
            }
            (triangles[flat], triangles[flat + 1], triangles[flat + 2]) = (a, b, c);
            flat += 3;
        }
        CollectionsMarshal.AsSpan(round).CopyTo(triangles[flat..]);
        return round.Count > 0 && flat < FewestFaces * 3 ? 0 : flat;
    }

    private static bool HaveOneColorEach(ReadOnlySpan<int> triangles, ReadOnlySpan<Color32> colors)
    {
        for (int i = 0; !colors.IsEmpty && i < triangles.Length; i += 3)
        {
            Color32 color = colors[triangles[i]];
            if (colors[triangles[i + 1]] != color || colors[triangles[i + 2]] != color)
                return false;
        }
        return true;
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
