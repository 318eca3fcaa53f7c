using Engine.Rendering.Meshes;

namespace Engine.Particles;

/// <summary>A mesh that is written anew for every picture, without garbage.</summary>
/// <remarks>It keeps room for more than it shows; what is left over are degenerate triangles, which can't be seen.</remarks>
internal sealed class EffectMesh
{
    private Vector3[] _vertices = [];
    private Vector2[] _texCoords = [];
    private Color32[] _colors = [];
    private int _count;
    private (Mesh? Model, int Vertices, int Indices) _pattern; // what the indices repeat; no model for quads

    public Mesh Mesh { get; } = new() { Name = "effect" };

    public int Count => _count;

    public void Begin() => _count = 0;

    public void Add(Vector3 position, Vector2 texCoord, Color32 color)
    {
        if (_count == _vertices.Length)
        {
            int room = Math.Max(_count * 2, 256);
            Array.Resize(ref _vertices, room);
            Array.Resize(ref _texCoords, room);
            Array.Resize(ref _colors, room);
        }
        _vertices[_count] = position;
        _texCoords[_count] = texCoord;
        _colors[_count++] = color;
    }

    /// <summary>Hands the corners to the mesh; every four of them make a face.</summary>
    public void EndQuads()
    {
        if (Finish(pattern: default))
        {
            int[] indices = new int[_vertices.Length / 4 * 6];
            for (int i = 0; i < indices.Length / 6; i++)
                ((ReadOnlySpan<int>)[4 * i, 4 * i + 1, 4 * i + 2, 4 * i, 4 * i + 2, 4 * i + 3]).CopyTo(indices.AsSpan(6 * i));
            Mesh.SetIndices(indices);
        }
    }

    /// <summary>Hands the corners to the mesh, with the triangles of a model repeated for every copy.</summary>
    public void EndCopies(Mesh model)
    {
        int vertexCount = model.VertexCount;
        if (!Finish((model, vertexCount, model.IndexVersion)))
            return;
        ReadOnlySpan<int> triangles = model.Triangles;
        int[] indices = new int[_vertices.Length / vertexCount * triangles.Length];
        for (int i = 0; i < indices.Length; i++)
            indices[i] = triangles[i % triangles.Length] + i / triangles.Length * vertexCount;
        Mesh.SetIndices(indices);
    }

    /// <returns>Whether the mesh needs new indices.</returns>
    private bool Finish((Mesh? Model, int Vertices, int Indices) pattern)
    {
        bool isOutdated = Mesh.VertexCount != _vertices.Length || _pattern != pattern;
        _pattern = pattern;
        _vertices.AsSpan(_count).Clear();
        Mesh.Vertices = _vertices;
        Mesh.TexCoords = _texCoords;
        Mesh.Colors = _colors;
        return isOutdated;
    }
}
