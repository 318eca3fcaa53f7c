/*
 * Collects the vertices and triangles of many UIMesh parts in lists and hands them out as one
 * Mesh. Adding a part returns the place of its first vertex, which the caller keeps to rewrite
 * that part later; clearing makes such places meaningless. These calls change only the lists and
 * set flags, and Finish then copies what the flags mark into the mesh, which is the same object at
 * each call. Disposing destroys that mesh.
 */
using System.Runtime.InteropServices;
using Engine.Rendering;
using Engine.Rendering.Meshes;
using Engine.UI.Elements;

namespace Engine.UI;

/// <summary>Many small meshes batched into one, whose parts can be rewritten in place.</summary>
internal sealed class MergedMesh(string name) : IDisposable
{
    /// <summary>
    /// The four vertex lists run in parallel: entry i of each belongs to vertex i, so they must
    /// keep the same length.
    /// </summary>
    private readonly List<Vector3> _positions = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Vector2> _texCoords = [];
    private readonly List<Vector2> _texCoords2 = [];
    private readonly List<int> _indices = [];
    private readonly Mesh _mesh = new() { Name = name };
    private bool _areVerticesOutdated, _areIndicesOutdated;

    public bool IsEmpty => _indices.Count == 0;

    public void Clear()
    {
        _positions.Clear();
        _colors.Clear();
        _texCoords.Clear();
        _texCoords2.Clear();
        _indices.Clear();
        _areVerticesOutdated = _areIndicesOutdated = true;
    }

    /// <summary>Adds a mesh and returns the place of its first vertex.</summary>
    public int Add(UIMesh part, in Matrix4x4 placement, Color tint)
    {
        int first = _positions.Count, count = first + part.VertexCount;
        // SetCount makes room without giving the new entries a meaningful value; the loop below
        // and Write must fill them before Finish.
        CollectionsMarshal.SetCount(_positions, count);
        CollectionsMarshal.SetCount(_colors, count);
        CollectionsMarshal.SetCount(_texCoords, count);
        CollectionsMarshal.SetCount(_texCoords2, count);
        int firstIndex = _indices.Count;
        CollectionsMarshal.SetCount(_indices, firstIndex + part.IndexCount);
        Span<int> indices = CollectionsMarshal.AsSpan(_indices)[firstIndex..];
        // A part counts its vertices from 0, so its indices move up by those already here: with 40
        // vertices present, index 2 becomes 42.
        for (int i = 0; i < indices.Length; i++)
            indices[i] = part.Indices[i] + first;
        _areIndicesOutdated = true;
        Write(first, part, placement, tint);
        return first;
    }

    /// <summary>Replaces the vertices of a mesh that has been added; their number must be the same.</summary>
    public void Write(int first, UIMesh part, in Matrix4x4 placement, Color tint)
    {
        // Indices stay as Add left them, so the new vertices must suit the same triangles.
        _areVerticesOutdated = true;
        bool isTinted = tint != Color.White;
        ReadOnlySpan<UIVertex> vertices = part.Vertices;
        Span<Vector3> positions = CollectionsMarshal.AsSpan(_positions).Slice(first, vertices.Length);
        Span<Color32> colors = CollectionsMarshal.AsSpan(_colors).Slice(first, vertices.Length);
        Span<Vector2> texCoords = CollectionsMarshal.AsSpan(_texCoords).Slice(first, vertices.Length);
        Span<Vector2> texCoords2 = CollectionsMarshal.AsSpan(_texCoords2).Slice(first, vertices.Length);
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UIVertex vertex = ref vertices[i];
            positions[i] = Vector3.Transform(vertex.Position, placement);
            colors[i] = isTinted ? (Color)vertex.Color * tint : vertex.Color;
            texCoords[i] = vertex.TexCoord;
            texCoords2[i] = vertex.TexCoord2;
        }
    }

    /// <summary>The mesh with everything that was added and written.</summary>
    public Mesh Finish()
    {
        if (_areVerticesOutdated)
        {
            _mesh.Vertices = CollectionsMarshal.AsSpan(_positions);
            _mesh.Colors = CollectionsMarshal.AsSpan(_colors);
            _mesh.TexCoords = CollectionsMarshal.AsSpan(_texCoords);
            _mesh.SetTexCoords(1, CollectionsMarshal.AsSpan(_texCoords2));
        }
        if (_areIndicesOutdated || _mesh.IndicesOf(0).Length != _indices.Count)
            _mesh.SetIndices(CollectionsMarshal.AsSpan(_indices));
        // Only Add and Clear change the lengths of the lists, and both set this flag; after mere
        // rewriting there is no new spare room to return.
        if (_areIndicesOutdated)
            GiveBackRoom();
        _areVerticesOutdated = _areIndicesOutdated = false;
        return _mesh;
    }

    public void Dispose() => _mesh.DestroyNow();

    private void GiveBackRoom()
    {
        _positions.GiveBackRoom();
        _colors.GiveBackRoom();
        _texCoords.GiveBackRoom();
        _texCoords2.GiveBackRoom();
        _indices.GiveBackRoom();
    }
}
