using System.Buffers;
using System.Runtime.InteropServices;
using Engine.Rendering.Meshes;

namespace Engine.UI.Elements;

/// <summary>The triangles of a graphic while it is being built, in its own space.</summary>
[ForScripts]
public sealed class UIMesh
{
    /// <summary>Texts and effects add no more vertices than these, which take some 50 MB until they are on the screen.</summary>
    [NotForScripts]
    public const int MostVertices = 1 << 18;

    private readonly List<UIVertex> _vertices = [];
    private readonly List<int> _indices = [];

    public int VertexCount => _vertices.Count;

    public int IndexCount => _indices.Count;

    [NotForScripts]
    public Span<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);

    /// <summary>Drops what memory an unusually large mesh has left behind.</summary>
    internal void GiveBackRoom()
    {
        _vertices.GiveBackRoom();
        _indices.GiveBackRoom();
    }

    /// <summary>Copies everything into a mesh for drawing.</summary>
    internal void CopyTo(Mesh mesh)
    {
        int count = _vertices.Count;
        Vector3[] positions = ArrayPool<Vector3>.Shared.Rent(count);
        Color32[] colors = ArrayPool<Color32>.Shared.Rent(count);
        Vector2[] texCoords = ArrayPool<Vector2>.Shared.Rent(count);
        for (int i = 0; i < count; i++)
            (positions[i], colors[i], texCoords[i]) = (_vertices[i].Position, _vertices[i].Color, _vertices[i].TexCoord);
        mesh.Vertices = positions.AsSpan(0, count);
        mesh.Colors = colors.AsSpan(0, count);
        mesh.TexCoords = texCoords.AsSpan(0, count);
        mesh.SetIndices(Indices);
        ArrayPool<Vector3>.Shared.Return(positions);
        ArrayPool<Color32>.Shared.Return(colors);
        ArrayPool<Vector2>.Shared.Return(texCoords);
    }

    /// <summary>The upright box around all vertices.</summary>
    internal Rect Bounds
    {
        get
        {
            if (_vertices.Count == 0)
                return default;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (ref readonly UIVertex vertex in Vertices)
            {
                min = Vector3.Min(min, vertex.Position);
                max = Vector3.Max(max, vertex.Position);
            }
            return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        }
    }

    [NotForScripts]
    public UIVertex this[int index] => _vertices[index];

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
    }

    public void AddVertex(Vector3 position, Color32 color, Vector2 texCoord) => _vertices.Add(new(position, color, texCoord));

    public void AddTriangle(int first, int second, int third)
    {
        _indices.Add(first);
        _indices.Add(second);
        _indices.Add(third);
    }

    /// <summary>Adds four corners, in their order round the quad, and two triangles: 0, 1, 2 and 2, 3, 0.</summary>
    public void AddQuad(params ReadOnlySpan<UIVertex> corners)
    {
        int first = _vertices.Count;
        for (int i = 0; i < 4; i++)
            _vertices.Add(corners[i]);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Adds an upright rectangle in one colour.</summary>
    public void AddRect(Rect rect, Rect texCoords, Color32 color) => AddQuad(
        new(new(rect.XMin, rect.YMin, 0f), color, new(texCoords.XMin, texCoords.YMin)),
        new(new(rect.XMin, rect.YMax, 0f), color, new(texCoords.XMin, texCoords.YMax)),
        new(new(rect.XMax, rect.YMax, 0f), color, new(texCoords.XMax, texCoords.YMax)),
        new(new(rect.XMax, rect.YMin, 0f), color, new(texCoords.XMax, texCoords.YMin)));

    /// <summary>Copies the triangles out as a plain list, three vertices each.</summary>
    [NotForScripts]
    public void CopyTriangles(List<UIVertex> stream)
    {
        stream.EnsureCapacity(stream.Count + _indices.Count);
        foreach (int index in _indices)
            stream.Add(_vertices[index]);
    }

    /// <summary>Adds triangles that are given as a plain list, three vertices each.</summary>
    public void AddTriangles(List<UIVertex> stream)
    {
        int first = _vertices.Count, count = stream.Count / 3 * 3;
        _vertices.AddRange(CollectionsMarshal.AsSpan(stream)[..count]);
        for (int i = 0; i < count; i++)
            _indices.Add(first + i);
    }
}
