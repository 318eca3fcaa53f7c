using System.Buffers;
using Engine.Rendering.Meshes;

namespace Engine.Rendering.Renderers;

/// <summary>Linear blend skinning on the processor; drawing does the same in the shader.</summary>
internal static class Skinning
{
    /// <param name="source">The mesh at rest.</param>
    /// <param name="bones">For each bone the matrix into the world.</param>
    /// <param name="boneless">The matrix into the world for vertices without bones.</param>
    /// <param name="after">From the world into the space of the result.</param>
    public static void Bake(Mesh source, ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 boneless, in Matrix4x4 after, Mesh target)
    {
        ReadOnlySpan<BoneWeight> weights = source.BoneWeights;
        ReadOnlySpan<Vector3> vertices = source.Vertices, normals = source.Normals;
        Vector3[] bent = ArrayPool<Vector3>.Shared.Rent(vertices.Length), turned = ArrayPool<Vector3>.Shared.Rent(vertices.Length);
        for (int i = 0; i < vertices.Length; i++)
        {
            Matrix4x4 matrix = (i < weights.Length && bones.Length > 0 ? Blend(weights[i], bones) : boneless) * after;
            bent[i] = Vector3.Transform(vertices[i], matrix);
            if (i < normals.Length)
                turned[i] = TransformNormal(normals[i], matrix);
        }
        target.Clear();
        target.Vertices = bent.AsSpan(0, vertices.Length);
        target.Normals = turned.AsSpan(0, normals.Length);
        ArrayPool<Vector3>.Shared.Return(bent);
        ArrayPool<Vector3>.Shared.Return(turned);
        for (int channel = 0; channel < 4; channel++)
            target.SetTexCoords(channel, source.GetTexCoords(channel));
        target.Colors = source.Colors;
        target.SubMeshCount = source.SubMeshCount;
        for (int part = 0; part < source.SubMeshCount; part++)
            target.SetIndices(source.IndicesOf(part), source.GetSubMesh(part).Topology, part);
    }

    /// <summary>Keeps a normal at a right angle to its surface, also where the matrix scales unevenly.</summary>
    private static Vector3 TransformNormal(Vector3 normal, in Matrix4x4 matrix)
    {
        (Vector3 x, Vector3 y, Vector3 z) = (matrix.X.AsVector3(), matrix.Y.AsVector3(), matrix.Z.AsVector3());
        Vector3 acrossX = Vector3.Cross(y, z), turned = normal.X * acrossX + normal.Y * Vector3.Cross(z, x) + normal.Z * Vector3.Cross(x, y);
        return (Vector3.Dot(x, acrossX) < 0f ? -turned : turned).Normalized();
    }

    private static Matrix4x4 Blend(in BoneWeight weight, ReadOnlySpan<Matrix4x4> bones)
        => At(bones, weight.Bone0) * weight.Weights.X + At(bones, weight.Bone1) * weight.Weights.Y
            + At(bones, weight.Bone2) * weight.Weights.Z + At(bones, weight.Bone3) * weight.Weights.W;

    private static Matrix4x4 At(ReadOnlySpan<Matrix4x4> bones, int index) => bones[Math.Min(index, bones.Length - 1)];
}
