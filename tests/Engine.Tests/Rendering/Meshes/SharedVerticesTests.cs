using Engine.Rendering.Meshes;

namespace Engine.Tests.Rendering.Meshes;

public sealed class SharedVerticesTests
{
    [Theory, InlineData(false), InlineData(true)]
    public void FacesShareVerticesWithoutChangingTheirLook(bool hasOneColorEach)
    {
        Mesh mesh = Pyramid();
        if (hasOneColorEach)
            mesh.Colors = [.. Enumerable.Range(0, mesh.VertexCount).Select(corner => new Color32((byte)(corner / 3), 0, 0))];
        int[] shared = Assert.IsType<int[]>(SharedVertices.OfFaces(mesh, out _, out bool arePlain));
        Assert.Equal(hasOneColorEach, arePlain);
        for (int i = 0; i < shared.Length; i += 3)
        {
            Assert.Equal(mesh.Normals[i], mesh.Normals[shared[i + 2]]); // the last corner lights the face
            if (hasOneColorEach)
                Assert.Equal(mesh.Colors[i], mesh.Colors[shared[i + 2]]);
            Span<int> corners = shared.AsSpan(i, 3);
            int turn = corners.ToArray().ToList().FindIndex(corner => mesh.Vertices[corner] == mesh.Vertices[i]);
            for (int corner = 0; corner < 3; corner++) // the same triangle, seen from the same side
            {
                int now = corners[(corner + turn) % 3];
                Assert.Equal(mesh.Vertices[i + corner], mesh.Vertices[now]);
                if (!hasOneColorEach)
                    Assert.Equal(mesh.Colors[i + corner], mesh.Colors[now]);
            }
        }
        Assert.InRange(shared.Distinct().Count(), 5, 8); // of 18
        Assert.Equal(5, SharedVertices.OfPositions(mesh).Distinct().Count());
    }

    [Fact]
    public void RoundMeshesKeepTheirVertices()
    {
        Mesh round = Pyramid();
        round.Normals = [.. round.Vertices.ToArray().Select(position => position.Normalized())];
        Assert.Null(SharedVertices.OfFaces(round, out _, out _));
    }

    [Fact]
    public void RoundSurfacesOfAHardEdgedMeshFollowItsFlatFaces()
    {
        Mesh pyramid = Pyramid();
        int corners = pyramid.VertexCount;
        Mesh mesh = new()
        {
            Vertices = [.. Enumerable.Repeat(pyramid.Vertices.ToArray(), 100).SelectMany(positions => positions)],
            Normals = [.. pyramid.Vertices.ToArray().Select(position => position.Normalized()), .. Enumerable.Repeat(pyramid.Normals.ToArray(), 99).SelectMany(normals => normals)],
            Triangles = [.. Enumerable.Range(0, 100 * corners)],
        };
        int[] shared = Assert.IsType<int[]>(SharedVertices.OfFaces(mesh, out int[] flat, out _));
        Assert.Equal([99 * corners], flat);
        Assert.Equal(Enumerable.Range(0, corners).Select(LookOf), shared[flat[0]..].Select(LookOf));
        Assert.Equal(5, shared[flat[0]..].Distinct().Count());

        (Vector3 Position, Vector3 Normal) LookOf(int vertex) => (mesh.Vertices[vertex], mesh.Normals[vertex]);
    }

    private static Mesh Pyramid()
    {
        Vector3 top = new(0f, 2f, 0f), a = new(-1f, 0f, -1f), b = new(-1f, 0f, 1f), c = new(1f, 0f, 1f), d = new(1f, 0f, -1f);
        Vector3[] corners = [top, b, a, top, c, b, top, d, c, top, a, d, a, b, c, a, c, d];
        Mesh mesh = new() { Vertices = corners, Colors = [.. corners.Select(corner => corner == top ? Color32.White : new Color32(9, 9, 9))] };
        mesh.Triangles = [.. Enumerable.Range(0, corners.Length)];
        mesh.RecalculateNormals();
        return mesh;
    }
}
