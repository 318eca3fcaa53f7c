using System.Numerics;
using System.Runtime.InteropServices;

namespace HLVEngine.Navigation;

/// <summary>A navigation mesh of convex faces (half-edge structure): the triangles of a map, and the pieces that boxes cut out of them.</summary>
/// <remarks>
/// A face is a ring of edges around a convex area, turning from x towards z. Each edge knows its counterpart on the
/// neighbouring face, so a cut across an edge changes both faces at once and no gap can open. There is one ground at each
/// place, so heights don't matter for finding it.
/// </remarks>
internal sealed class GroundMesh
{
    /// <summary>For "no edge" and "no face".</summary>
    public const int None = -1;

    /// <summary>Metres within which a place still belongs to a face: the ends of ways lie on borders, never exactly.</summary>
    private const float Tolerance = 0.002f;

    /// <summary>Metres within which a corner counts as being on a cut.</summary>
    private const float OnCut = 0.0001f;

    private readonly TriangleIndex _index;
    private readonly List<Vector3> _points;
    private readonly List<Edge> _edges; // those of triangle t begin at 3t, and go on starting at its corners when it is cut
    private readonly List<Face> _faces; // the triangles, then the pieces

    public GroundMesh(GroundMap map)
    {
        _index = new(map);
        _points = [.. map.Points];
        _edges = new(map.Triangles.Length);
        _faces = new(map.Triangles.Length / 3);
        Dictionary<(int Start, int End), int> open = [];
        for (int edge = 0; edge < map.Triangles.Length; edge++)
        {
            int triangle = edge / 3, next = edge % 3 == 2 ? edge - 2 : edge + 1;
            if (edge % 3 == 0)
                _faces.Add(new(edge, triangle, None, IsBlocked: false));
            (int start, int end) = (map.Triangles[edge], map.Triangles[next]);
            int twin = open.Remove((end, start), out int other) ? other : None;
            _edges.Add(new(start, next, twin, triangle));
            if (twin != None)
                _edges[twin] = _edges[twin] with { Twin = edge };
            else
                open[(start, end)] = edge;
        }
    }

    /// <summary>A copy, to be cut.</summary>
    public GroundMesh(GroundMesh other)
    {
        _index = other._index;
        _points = [.. other._points];
        _edges = [.. other._edges];
        _faces = [.. other._faces];
    }

    public int FaceCount => _faces.Count;

    public ReadOnlySpan<Edge> Edges => CollectionsMarshal.AsSpan(_edges);

    public ReadOnlySpan<Face> Faces => CollectionsMarshal.AsSpan(_faces);

    public ReadOnlySpan<Vector3> Points => CollectionsMarshal.AsSpan(_points);

    /// <summary>The face under a place, or <see cref="None"/>.</summary>
    public int FindFace(Vector2 position)
    {
        ReadOnlySpan<Face> faces = Faces;
        foreach (int triangle in _index.At(position))
        {
            for (int face = triangle; face != None; face = faces[face].NextPiece)
            {
                if (!faces[face].IsBlocked && Holds(face, position))
                    return face;
            }
        }
        return None;
    }

    /// <summary>The face under a place or within reach of it, and the nearest place on it; <see cref="None"/> when there is none.</summary>
    public int FindNearest(ref Vector2 position, float reach)
    {
        int found = FindFace(position);
        if (found != None)
            return found;
        Vector2 wanted = position;
        float least = reach * reach;
        foreach (int triangle in _index.Between(wanted - new Vector2(reach), wanted + new Vector2(reach)))
        {
            for (int face = triangle; face != None; face = _faces[face].NextPiece)
            {
                if (_faces[face].IsBlocked)
                    continue;
                int edge = _faces[face].Edge;
                do
                {
                    Vector2 nearest = Plane.Nearest(StartOf(edge), EndOf(edge), wanted);
                    float distance = Vector2.DistanceSquared(nearest, wanted);
                    if (distance < least)
                        (least, found, position) = (distance, face, nearest);
                    edge = _edges[edge].Next;
                }
                while (edge != _faces[face].Edge);
            }
        }
        return found;
    }

    /// <summary>The ground at a place of a face.</summary>
    public Vector3 PointAt(int face, Vector2 position)
    {
        int first = 3 * _faces[face].Triangle;
        Vector3 a = _points[_edges[first].Start], b = _points[_edges[first + 1].Start], c = _points[_edges[first + 2].Start];
        Vector2 toB = Plane.Of(b - a), toC = Plane.Of(c - a), away = position - Plane.Of(a);
        float area = Plane.Cross(toB, toC);
        float height = area == 0f ? a.Y : a.Y + (Plane.Cross(away, toC) * (b.Y - a.Y) + Plane.Cross(toB, away) * (c.Y - a.Y)) / area;
        return new(position.X, height, position.Y);
    }

    /// <summary>Ray cast over the mesh: goes straight on, from face to face, to the end or to the first border.</summary>
    /// <param name="face">The face under the start; afterwards the last one reached.</param>
    /// <param name="to">Where it should end; afterwards where it does.</param>
    /// <returns>The border edge in the way, or <see cref="None"/>.</returns>
    public int Follow(ref int face, Vector2 from, ref Vector2 to)
    {
        ReadOnlySpan<Edge> edges = Edges;
        ReadOnlySpan<Vector3> points = Points;
        from = Vector2.Lerp(from, MiddleOf(face), 0.0005f); // off the border, where one often stands
        Vector2 displacement = to - from;
        if (displacement == Vector2.Zero) // from the middle of a face to itself: there is no side on which a corner could lie
            return None;

        // Which side of the way a corner lies on is the same for all its faces, so the way can't get lost between them.
        for (int steps = _faces.Count; steps > 0; steps--)
        {
            int edge = _faces[face].Edge, first = edge;
            Vector2 start = Plane.Of(points[edges[edge].Start]), end;
            float startSide = Plane.Cross(displacement, start - from), endSide;
            bool leavesHere;
            do
            {
                int next = edges[edge].Next;
                end = Plane.Of(points[edges[next].Start]);
                endSide = Plane.Cross(displacement, end - from);
                leavesHere = startSide <= 0f && endSide > 0f;
                if (!leavesHere)
                    (start, startSide, edge) = (end, endSide, next);
            }
            while (!leavesHere && edge != first);
            if (!leavesHere) // it starts a hair beside this face, and leads past it
            {
                edge = NearestEdge(face, from);
                if (edges[edge].Twin != None)
                    face = edges[edges[edge].Twin].Face;
                else
                {
                    from += Plane.Of(NormalOf(edge)) * (2f * Tolerance);
                    displacement = to - from;
                }
                continue;
            }
            if (Plane.Cross(end - start, to - start) >= 0f)
                return None;
            if (edges[edge].Twin == None)
            {
                to = Vector2.Lerp(start, end, startSide / (startSide - endSide));
                return edge;
            }
            face = edges[edges[edge].Twin].Face;
        }
        return None;
    }

    /// <summary>Takes the ground in a box away, unless the box is too low or too high to be in the way.</summary>
    public void Cut(BoxObstacle box)
    {
        Vector2 min = Plane.Of(box.Min), max = Plane.Of(box.Max);
        List<int> inside = [];
        foreach (int triangle in _index.Between(min, max))
        {
            for (int face = triangle; face != None; face = _faces[face].NextPiece)
            {
                if (!_faces[face].IsBlocked)
                    inside.Add(face);
            }
        }
        CutLine[] sides = [new(new(1f, 0f), min.X), new(new(-1f, 0f), -max.X), new(new(0f, 1f), min.Y), new(new(0f, -1f), -max.Y)];
        inside.RemoveAll(face => !sides.All(side => HasCorner(face, side, 1)));
        foreach (CutLine side in sides)
        {
            inside.RemoveAll(face => !HasCorner(face, side, 1));
            foreach (int face in inside)
            {
                if (HasCorner(face, side, -1))
                    Divide(face, side);
            }
        }
        foreach (int face in inside)
        {
            if (IsMet(face, box))
                Block(face);
        }
    }

    /// <summary>Where an edge faces: to the inner side of its face, with length 1.</summary>
    public Vector3 NormalOf(int edge)
    {
        Vector2 along = Vector2.Normalize(EndOf(edge) - StartOf(edge));
        return new(-along.Y, 0f, along.X);
    }

    /// <summary>All free ground as triangles, three corners each.</summary>
    public List<Vector3> Triangles()
    {
        List<Vector3> corners = [];
        foreach (Face face in _faces)
        {
            if (face.IsBlocked)
                continue;
            int last = _edges[face.Edge].Next;
            for (int edge = _edges[last].Next; edge != face.Edge; edge = _edges[edge].Next)
            {
                corners.AddRange([_points[_edges[face.Edge].Start], _points[_edges[last].Start], _points[_edges[edge].Start]]);
                last = edge;
            }
        }
        return corners;
    }

    private Vector2 StartOf(int edge) => Plane.Of(_points[_edges[edge].Start]);

    private Vector2 EndOf(int edge) => StartOf(_edges[edge].Next);

    private bool Holds(int face, Vector2 position)
    {
        ReadOnlySpan<Edge> edges = Edges;
        ReadOnlySpan<Vector3> points = Points;
        int first = _faces[face].Edge, edge = first;
        Vector2 start = Plane.Of(points[edges[edge].Start]);
        do
        {
            edge = edges[edge].Next;
            Vector2 end = Plane.Of(points[edges[edge].Start]), along = end - start;
            if (Plane.Cross(along, position - start) < -Tolerance * (MathF.Abs(along.X) + MathF.Abs(along.Y)))
                return false;
            start = end;
        }
        while (edge != first);
        return true;
    }

    private Vector2 MiddleOf(int face)
    {
        Vector2 sum = default;
        int count = 0, edge = _faces[face].Edge;
        do
        {
            sum += StartOf(edge);
            count++;
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);
        return sum / count;
    }

    /// <summary>The edge of a face that a place is nearest to, or farthest beyond.</summary>
    private int NearestEdge(int face, Vector2 position)
    {
        int edge = _faces[face].Edge, nearest = edge;
        float least = float.PositiveInfinity;
        do
        {
            float distance = Vector2.Dot(Plane.Of(NormalOf(edge)), position - StartOf(edge));
            if (distance < least)
                (least, nearest) = (distance, edge);
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);
        return nearest;
    }

    private bool HasCorner(int face, CutLine line, int side)
    {
        int edge = _faces[face].Edge;
        do
        {
            if (line.SideOf(StartOf(edge)) == side)
                return true;
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);
        return false;
    }

    /// <summary>Cuts a face that lies on both sides of a line. What lies beyond it stays the face, the rest becomes a new one.</summary>
    private void Divide(int face, CutLine line)
    {
        int edge = _faces[face].Edge, lastBefore = None, lastBeyond = None; // the last edges before the border is crossed
        do
        {
            if (line.SideOf(StartOf(edge)) * line.SideOf(EndOf(edge)) < 0)
                Split(edge, line);
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);
        do
        {
            if (line.SideOf(EndOf(edge)) == 0 && line.SideOf(StartOf(edge)) is not 0 and int side)
                (lastBefore, lastBeyond) = side < 0 ? (edge, lastBeyond) : (lastBefore, edge);
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);

        int firstBefore = _edges[lastBeyond].Next, firstBeyond = _edges[lastBefore].Next, piece = _faces.Count, border = _edges.Count;
        _edges.Add(new(_edges[firstBefore].Start, firstBeyond, border + 1, face));
        _edges.Add(new(_edges[firstBeyond].Start, firstBefore, border, piece));
        _edges[lastBeyond] = _edges[lastBeyond] with { Next = border };
        _edges[lastBefore] = _edges[lastBefore] with { Next = border + 1 };
        _faces.Add(_faces[face] with { Edge = border + 1 });
        _faces[face] = _faces[face] with { Edge = border, NextPiece = piece };
        for (edge = firstBefore; edge != border + 1; edge = _edges[edge].Next)
            _edges[edge] = _edges[edge] with { Face = piece };
    }

    /// <summary>Gives an edge, and its counterpart on the neighbouring face, a corner on a line that it crosses.</summary>
    private void Split(int edge, CutLine line)
    {
        (_, int next, int twin, int face) = _edges[edge];
        int corner = _points.Count, rest = _edges.Count;
        _points.Add(line.Meet(_points[_edges[edge].Start], _points[_edges[next].Start]));
        _edges.Add(new(corner, next, twin, face));
        _edges[edge] = _edges[edge] with { Next = rest };
        if (twin == None)
            return;
        _edges.Add(new(corner, _edges[twin].Next, edge, _edges[twin].Face));
        _edges[twin] = _edges[twin] with { Next = rest + 1, Twin = rest };
        _edges[edge] = _edges[edge] with { Twin = rest + 1 };
    }

    private bool IsMet(int face, BoxObstacle box)
    {
        float lowest = float.MaxValue, highest = float.MinValue;
        int edge = _faces[face].Edge;
        do
        {
            float height = _points[_edges[edge].Start].Y;
            (lowest, highest) = (MathF.Min(lowest, height), MathF.Max(highest, height));
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);
        return lowest < box.Max.Y && highest > box.Min.Y;
    }

    private void Block(int face)
    {
        _faces[face] = _faces[face] with { IsBlocked = true };
        int edge = _faces[face].Edge;
        do
        {
            if (_edges[edge].Twin is not None and int twin)
                _edges[twin] = _edges[twin] with { Twin = None };
            _edges[edge] = _edges[edge] with { Twin = None };
            edge = _edges[edge].Next;
        }
        while (edge != _faces[face].Edge);
    }

    /// <param name="Start">The point where it starts. It ends where the next edge starts.</param>
    /// <param name="Next">The next edge of the face.</param>
    /// <param name="Twin">The same edge seen from the neighbouring face; <see cref="None"/> on a border.</param>
    /// <param name="Face">The face to its inner side.</param>
    public readonly record struct Edge(int Start, int Next, int Twin, int Face);

    /// <param name="Edge">Any of its edges.</param>
    /// <param name="Triangle">The triangle that it is, or was cut out of.</param>
    /// <param name="NextPiece">Another piece of the same triangle, or <see cref="None"/>.</param>
    /// <param name="IsBlocked">Whether an obstacle stands on it.</param>
    public readonly record struct Face(int Edge, int Triangle, int NextPiece, bool IsBlocked);

    /// <summary>A line along x or z.</summary>
    /// <param name="Across">The direction, along the other axis, in which one crosses it.</param>
    /// <param name="Distance">How far along that direction it lies.</param>
    private readonly record struct CutLine(Vector2 Across, float Distance)
    {
        /// <summary>-1 before the line, 1 beyond it, 0 on it.</summary>
        public int SideOf(Vector2 position)
        {
            float distance = Vector2.Dot(position, Across) - Distance;
            return MathF.Abs(distance) < OnCut ? 0 : MathF.Sign(distance);
        }

        /// <summary>Where it meets an edge, exactly on the line.</summary>
        public Vector3 Meet(Vector3 start, Vector3 end)
        {
            float before = Distance - Vector2.Dot(Plane.Of(start), Across), beyond = Vector2.Dot(Plane.Of(end), Across) - Distance;
            Vector3 point = Vector3.Lerp(start, end, before / (before + beyond));
            return Across.X != 0f ? point with { X = Distance * Across.X } : point with { Z = Distance * Across.Y };
        }
    }
}
