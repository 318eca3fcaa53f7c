/*
 * Batches UIMesh parts into one Mesh and gives each a MeshRange, a stretch of vertices and indices
 * that may be larger than the part. The caller keeps the range to move or rewrite the part in
 * place; when it no longer fits, the part must be added again, with the old range as a hint for
 * more room. Changes gather in the lists, and Finish copies only the outdated kinds of data to the
 * mesh. Clearing makes earlier ranges invalid as places, though their sizes still serve as hints.
 */
using System.Runtime.InteropServices;
using Engine.Rendering.Meshes;
using Engine.UI.Elements;

namespace Engine.UI.Surfaces;

/// <summary>Many small meshes batched into one, whose parts can be rewritten in place.</summary>
internal sealed class MergedMesh(string name) : IDisposable
{
    private readonly List<Vector3> _positions = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Vector2> _texCoords = [];
    private readonly List<Vector2> _texCoords2 = [];
    private readonly List<int> _indices = [];
    private readonly Mesh _mesh = new() { Name = name };
    /// <summary>
    /// Kept apart so that a part that only moves costs an upload of positions, not of colours,
    /// texture coordinates and indices.
    /// </summary>
    private bool _arePositionsOutdated, _areLooksOutdated, _areIndicesOutdated;

    public bool IsEmpty => _indices.Count == 0;

    public void Clear()
    {
        _positions.Clear();
        _colors.Clear();
        _texCoords.Clear();
        _texCoords2.Clear();
        _indices.Clear();
        _arePositionsOutdated = _areLooksOutdated = _areIndicesOutdated = true;
    }

    /// <summary>Adds a mesh.</summary>
    /// <param name="last">Where it lay before: a part that has outgrown its room gets more than it needs.</param>
    public MeshRange Add(UIMesh part, in Matrix4x4 placement, Color tint, MeshRange last)
    {
        // The new range lies at the end of the lists; only the sizes of the last one matter, not
        // where it lay.
        MeshRange range = new(
            _positions.Count, RoomFor(part.VertexCount, last.VertexRoom), _indices.Count, RoomFor(part.IndexCount, last.IndexRoom));
        int count = range.FirstVertex + range.VertexRoom;
        CollectionsMarshal.SetCount(_positions, count);
        CollectionsMarshal.SetCount(_colors, count);
        CollectionsMarshal.SetCount(_texCoords, count);
        CollectionsMarshal.SetCount(_texCoords2, count);
        CollectionsMarshal.SetCount(_indices, range.FirstIndex + range.IndexRoom);
        // Set here because WriteIndices compares with whatever SetCount left in the new entries,
        // which says nothing about what the mesh holds.
        _areIndicesOutdated = true;
        // The result needs no check, since RoomFor gives no less than the part's own count.
        TryWrite(range, part, placement, tint, hasNewTriangles: true);
        return range;
    }

    /// <summary>Replaces a mesh that has been added; false when the new one has no room there.</summary>
    /// <param name="hasNewTriangles">Whether more than places and colours of its vertices may have changed.</param>
    public bool TryWrite(MeshRange range, UIMesh part, in Matrix4x4 placement, Color tint, bool hasNewTriangles)
    {
        // Both counts are tested before anything is written, so a refusal leaves the old part
        // whole.
        if (part.VertexCount > range.VertexRoom || part.IndexCount > range.IndexRoom)
            return false;
        Move(range, part, placement);
        WriteLooks(range.FirstVertex, part, tint);
        // Without this the old triangles stay, so a caller that passes false must be sure that
        // they are the same.
        if (hasNewTriangles)
            WriteIndices(range, part.Indices);
        return true;
    }

    /// <summary>Puts a mesh that hasn't changed otherwise into another place.</summary>
    public void Move(MeshRange range, UIMesh part, in Matrix4x4 placement)
    {
        _arePositionsOutdated = true;
        // Takes in the spare vertices as well: left at the former place, they would still stretch
        // the mesh's bounds. The part must fit into the range, which only TryWrite checks.
        Span<Vector3> room = CollectionsMarshal.AsSpan(_positions).Slice(range.FirstVertex, range.VertexRoom);
        ReadOnlySpan<UIVertex> vertices = part.Vertices;
        for (int i = 0; i < vertices.Length; i++)
            room[i] = Vector3.Transform(vertices[i].Position, placement);
        if (vertices.Length < room.Length) // the rest changes neither picture nor bounds there
            room[vertices.Length..].Fill(room[0]);
    }

    /// <summary>The mesh with everything that was added and written.</summary>
    public Mesh Finish()
    {
        if (_arePositionsOutdated)
            _mesh.Vertices = CollectionsMarshal.AsSpan(_positions);
        if (_areLooksOutdated)
        {
            _mesh.Colors = CollectionsMarshal.AsSpan(_colors);
            _mesh.TexCoords = CollectionsMarshal.AsSpan(_texCoords);
            _mesh.SetTexCoords(1, CollectionsMarshal.AsSpan(_texCoords2));
        }
        // Rewriting a part with equal indices leaves the flag unset and skips this upload.
        if (_areIndicesOutdated || _mesh.IndicesOf(0).Length != _indices.Count)
        {
            _mesh.SetIndices(CollectionsMarshal.AsSpan(_indices));
            GiveBackRoom();
        }
        _arePositionsOutdated = _areLooksOutdated = _areIndicesOutdated = false;
        return _mesh;
    }

    public void Dispose() => _mesh.DestroyNow();

    /// <summary>
    /// Keeps the last room while it fits and isn't far too large, so that small changes of length
    /// don't force a new layout. With a last room of 100, a count of 60 keeps 100, 101 gets 101 +
    /// 50 = 151, and 24 falls below a quarter and gets just 24. A first adding, with a last room of
    /// 0, gets the exact count.
    /// </summary>
    private static int RoomFor(int count, int last)
    {
        if (last == 0 || count < last / 4)
            return count;
        return count > last ? count + count / 2 : last;
    }

    private void WriteLooks(int first, UIMesh part, Color tint)
    {
        _areLooksOutdated = true;
        bool isTinted = tint != Color.White;
        ReadOnlySpan<UIVertex> vertices = part.Vertices;
        // Spare vertices get no look, since the filling indices of WriteIndices draw nothing
        // visible with them.
        Span<Color32> colors = CollectionsMarshal.AsSpan(_colors).Slice(first, vertices.Length);
        Span<Vector2> texCoords = CollectionsMarshal.AsSpan(_texCoords).Slice(first, vertices.Length);
        Span<Vector2> texCoords2 = CollectionsMarshal.AsSpan(_texCoords2).Slice(first, vertices.Length);
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UIVertex vertex = ref vertices[i];
            colors[i] = isTinted ? (Color)vertex.Color * tint : vertex.Color;
            texCoords[i] = vertex.TexCoord;
            texCoords2[i] = vertex.TexCoord2;
        }
    }

    private void WriteIndices(MeshRange range, ReadOnlySpan<int> indices)
    {
        Span<int> room = CollectionsMarshal.AsSpan(_indices).Slice(range.FirstIndex, range.IndexRoom);
        bool isChanged = false;
        for (int i = 0; i < room.Length; i++)
        {
            // Indices of the part are counted from its own first vertex: in a range from vertex 40
            // on, index 2 becomes 42 and each spare entry 40.
            int index = range.FirstVertex + (i < indices.Length ? indices[i] : 0); // triangles without area fill the rest
            isChanged |= room[i] != index;
            room[i] = index;
        }
        // Adds to the flag instead of replacing it, so an unchanged part doesn't hide a change
        // noted before.
        _areIndicesOutdated |= isChanged;
    }

    private void GiveBackRoom()
    {
        _positions.GiveBackRoom();
        _colors.GiveBackRoom();
        _texCoords.GiveBackRoom();
        _texCoords2.GiveBackRoom();
        _indices.GiveBackRoom();
    }
}
