using Engine.Rendering.Meshes;

namespace Engine.Particles;

/// <summary>A mesh that is written anew for every picture, without garbage.</summary>
/// <remarks>It hands over a little more than it shows, so that the indices seldom change. The rest are degenerate triangles and points without width, which can't be seen.</remarks>
internal sealed class EffectMesh
{
    private Vector3[] _vertices = [];
    private Vector2[] _texCoords = [];
    private Color32[] _colors = [];
    private int _count, _handedOver; // corners
    private (Mesh? Model, int Vertices, int Indices) _pattern; // what the indices repeat; no model for quads and points

    public Mesh Mesh { get; } = new() { Name = "effect" };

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
            int[] indices = new int[_handedOver / 4 * 6];
            for (int i = 0; i < indices.Length / 6; i++)
                ((ReadOnlySpan<int>)[4 * i, 4 * i + 1, 4 * i + 2, 4 * i, 4 * i + 2, 4 * i + 3]).CopyTo(indices.AsSpan(6 * i));
            Mesh.SetIndices(indices);
        }
    }

    /// <summary>Hands the corners to the mesh as points, whose width is the first texture coordinate.</summary>
    public void EndPoints()
    {
        if (Finish((null, Vertices: 1, Indices: 0)))
            Mesh.SetIndices([.. Enumerable.Range(0, _handedOver)], MeshTopology.Points);
    }

    /// <summary>Hands the corners to the mesh, with the triangles of a model repeated for every copy.</summary>
    public void EndCopies(Mesh model)
    {
        int vertexCount = model.VertexCount;
        if (!Finish((model, vertexCount, model.IndexVersion)))
            return;
        ReadOnlySpan<int> triangles = model.Triangles;
        int[] indices = new int[_handedOver / vertexCount * triangles.Length];
        for (int i = 0; i < indices.Length; i++)
            indices[i] = triangles[i % triangles.Length] + i / triangles.Length * vertexCount;
        Mesh.SetIndices(indices);
    }

    /// <returns>Whether the mesh needs new indices.</returns>
    private bool Finish((Mesh? Model, int Vertices, int Indices) pattern)
    {
        int step = _vertices.Length / 16;
        if (_count > _handedOver || _count < _handedOver - 2 * step)
            _handedOver = Math.Min((_count / Math.Max(step, 1) + 1) * step, _vertices.Length);
        bool isOutdated = Mesh.VertexCount != _handedOver || _pattern != pattern;
        _pattern = pattern;
        _vertices.AsSpan(_count, _handedOver - _count).Clear();
        _texCoords.AsSpan(_count, _handedOver - _count).Clear();
        Mesh.Vertices = _vertices.AsSpan(0, _handedOver);
        Mesh.TexCoords = _texCoords.AsSpan(0, _handedOver);
        Mesh.Colors = _colors.AsSpan(0, _handedOver);
        return isOutdated;
    }
}
