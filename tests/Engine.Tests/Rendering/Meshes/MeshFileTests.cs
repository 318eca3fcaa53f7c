using Engine.Rendering.Meshes;

namespace Engine.Tests.Rendering.Meshes;

public sealed class MeshFileTests
{
    [Fact]
    public void WrittenMeshReadsBackUnchanged()
    {
        Mesh mesh = Triangle();
        Mesh read = MeshFile.Read(MeshFile.Write(mesh));
        Assert.Equal(mesh.Vertices, read.Vertices);
        Assert.Equal(mesh.Colors, read.Colors);
        Assert.Equal(mesh.TexCoords, read.TexCoords);
        Assert.True(read.Normals.IsEmpty);
        Assert.Equal([0, 1, 2], read.IndicesOf(0).ToArray());
        Assert.Equal([2, 0], read.IndicesOf(1).ToArray());
        Assert.Equal(MeshTopology.Lines, read.GetSubMesh(1).Topology);
    }

    [Fact]
    public void DamagedFilesAreRefusedWhereverTheyAreCut()
    {
        byte[] file = MeshFile.Write(Triangle());
        for (int length = 0; length < file.Length; length++)
            Assert.Throws<InvalidDataException>(() => MeshFile.Read(file.AsSpan(0, length)));
    }

    [Fact]
    public void VertexOfAMissingBoneIsRefused()
    {
        Mesh mesh = Triangle();
        mesh.BoneWeights = [new(Vector4.UnitX, 0), new(Vector4.UnitX, 1), new(Vector4.UnitX, 0, 2)];
        mesh.BindPoses = new Matrix4x4[3];
        Assert.Equal(mesh.BoneWeights, MeshFile.Read(MeshFile.Write(mesh)).BoneWeights);
        mesh.BindPoses = new Matrix4x4[2];
        Assert.Throws<InvalidDataException>(() => MeshFile.Read(MeshFile.Write(mesh)));
    }

    private static Mesh Triangle()
    {
        Mesh mesh = new()
        {
            Vertices = [Vector3.Zero, Axis.Up, Axis.Right],
            Colors = [new(1, 2, 3), new(4, 5, 6, 7), Color32.White],
            TexCoords = [Vector2.Zero, new(0f, 1f), new(1f, 0f)],
            SubMeshCount = 2,
        };
        mesh.SetIndices([0, 1, 2]);
        mesh.SetIndices([2, 0], MeshTopology.Lines, part: 1);
        return mesh;
    }
}
