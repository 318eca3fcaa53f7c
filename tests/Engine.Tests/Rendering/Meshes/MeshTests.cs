using Engine.Rendering.Meshes;

namespace Engine.Tests.Rendering.Meshes;

public sealed class MeshTests
{
    [Fact]
    public void PartsKeepTheirTrianglesWhenAnotherOneChanges()
    {
        Mesh mesh = new() { Vertices = new Vector3[6], SubMeshCount = 2 };
        mesh.SetIndices([0, 1, 2]);
        mesh.SetIndices([3, 4, 5], part: 1);
        mesh.SetIndices([0, 1, 2, 2, 1, 0]);
        Assert.Equal([3, 4, 5], mesh.IndicesOf(1).ToArray());
        mesh.SetIndices([]);
        Assert.Equal([3, 4, 5], mesh.IndicesOf(1).ToArray());
        Assert.Throws<ArgumentException>(() => mesh.SetIndices([6]));
        mesh.SubMeshCount = 1;
        Assert.True(mesh.AllIndices.IsEmpty);
    }

    [Fact]
    public void NormalsPointToTheSideFromWhichTrianglesRunClockwise()
    {
        Mesh mesh = new() { Vertices = [Vector3.Zero, Axis.Forward, Axis.Right], Triangles = [0, 1, 2] }; // seen from above
        mesh.RecalculateNormals();
        Assert.Equal(Axis.Up, mesh.Normals[0]);
        Assert.Equal(new Vector3(0.5f, 0f, 0.5f), mesh.Bounds.Center);
    }

    [Theory]
    [InlineData(PrimitiveKind.Sphere)]
    [InlineData(PrimitiveKind.Capsule)]
    [InlineData(PrimitiveKind.Cylinder)]
    [InlineData(PrimitiveKind.Cube)]
    [InlineData(PrimitiveKind.Plane)]
    [InlineData(PrimitiveKind.Quad)]
    public void BuiltInMeshesShowTheirTrianglesToTheSideOfTheirNormals(PrimitiveKind kind)
    {
        Mesh mesh = PrimitiveMeshes.Get(kind);
        ReadOnlySpan<int> triangles = mesh.Triangles;
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = mesh.Vertices[triangles[i]], b = mesh.Vertices[triangles[i + 1]], c = mesh.Vertices[triangles[i + 2]];
            Vector3 normal = mesh.Normals[triangles[i]] + mesh.Normals[triangles[i + 1]] + mesh.Normals[triangles[i + 2]];
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), normal) > -1e-6f, $"triangle {i / 3}");
        }
    }
}
