namespace Packer.Walking;

/// <summary>Fills an area with triangles that are as little pointed as its outline allows.</summary>
/// <remarks>Edge e belongs to triangle e / 3, which turns from x towards z, and starts at its corner.</remarks>
internal sealed class Triangulation
{
    private const int None = -1;

    private readonly List<Corner> _starts = [];
    private readonly List<int> _twins = []; // the same edge seen from the neighbouring triangle
    private readonly HashSet<(Corner, Corner)> _outline = []; // both ways
    private int _latest; // an edge near the last corner, where the search for the next begins

    private Triangulation(Corner low, Corner high)
    {
        AddTriangle(low, new(high.X, low.Z), high);
        AddTriangle(high, new(low.X, high.Z), low);
        Join(2, 5);
    }

    /// <summary>Makes the triangles inside an outline, three corners each.</summary>
    /// <param name="outline">Rings of corners that don't touch, with the inside to their left.</param>
    /// <param name="inner">Further corners, none of them on the outline.</param>
    public static List<Corner> Fill(List<List<Corner>> outline, IEnumerable<Corner> inner)
    {
        Corner[] all = [.. outline.SelectMany(ring => ring), .. inner];
        if (all.Length == 0)
            return [];
        Triangulation made = new(new(all.Min(corner => corner.X) - 1, all.Min(corner => corner.Z) - 1), new(all.Max(corner => corner.X) + 1, all.Max(corner => corner.Z) + 1));
        foreach (Corner corner in all)
            made.Insert(corner);
        (Corner Start, Corner End)[] lines = [.. outline.SelectMany(ring => ring.Select((corner, i) => (corner, ring[(i + 1) % ring.Count])))];
        made.Draw(lines);
        return made.Inside([.. lines]);
    }

    private static int Next(int edge) => edge % 3 == 2 ? edge - 2 : edge + 1;

    private static int Before(int edge) => edge % 3 == 0 ? edge + 2 : edge - 1;

    private Corner End(int edge) => _starts[Next(edge)];

    private Corner Opposite(int edge) => _starts[Before(edge)];

    private int AddTriangle(Corner a, Corner b, Corner c)
    {
        _starts.AddRange([a, b, c]);
        _twins.AddRange([None, None, None]);
        return _starts.Count - 3;
    }

    private void Join(int edge, int twin)
    {
        _twins[edge] = twin;
        if (twin != None)
            _twins[twin] = edge;
    }

    /// <summary>Splits the triangle around a corner into three. On an edge, one of them is flat until the edge is turned.</summary>
    private void Insert(Corner corner)
    {
        int a = Find(corner) / 3 * 3, b = a + 1, c = a + 2;
        (Corner cornerA, Corner cornerB, Corner cornerC) = (_starts[a], _starts[b], _starts[c]);
        (int outerB, int outerC) = (_twins[b], _twins[c]);
        int second = AddTriangle(cornerB, cornerC, corner), third = AddTriangle(cornerC, cornerA, corner);
        _starts[c] = corner;
        Join(second, outerB);
        Join(third, outerC);
        Join(b, second + 2);
        Join(second + 1, third + 2);
        Join(third + 1, c);
        _latest = a;
        foreach (int edge in new[] { a, second, third })
            Relax(edge);
    }

    /// <summary>Walks to the triangle that holds a corner.</summary>
    private int Find(Corner corner)
    {
        int edge = _latest;
        for (int seen = 0; seen < 3; seen++, edge = Next(edge))
        {
            if (Corner.CrossProduct(_starts[edge], End(edge), corner) >= 0)
                continue;
            edge = _twins[edge]; // it lies beyond this edge
            seen = -1;
        }
        return edge;
    }

    /// <summary>Turns an edge when the triangles beside it would be less pointed with the other diagonal, and goes on around it.</summary>
    private void Relax(int edge)
    {
        int twin = _twins[edge];
        if (twin == None || _outline.Contains((_starts[edge], End(edge))))
            return;
        Corner near = Opposite(edge), far = Opposite(twin);
        if (Corner.CrossProduct(_starts[edge], End(edge), near) != 0 && !Corner.IsInCircle(_starts[edge], End(edge), near, far))
            return;
        if (!Turn(edge))
            return;
        foreach (int outer in new[] { edge, Before(edge), twin, Before(twin) })
            Relax(outer);
    }

    /// <summary>Replaces the edge between two triangles by their other diagonal. Fails when that isn't inside them.</summary>
    private bool Turn(int edge)
    {
        int twin = _twins[edge], beside = Next(edge), besideTwin = Next(twin);
        Corner start = _starts[edge], end = End(edge), near = Opposite(edge), far = Opposite(twin);
        if (Corner.CrossProduct(far, end, near) <= 0 || Corner.CrossProduct(near, start, far) <= 0)
            return false;
        (int outerBeside, int outerBesideTwin) = (_twins[beside], _twins[besideTwin]);

        // The triangles start-end-near and end-start-far become start-far-near and end-near-far.
        (_starts[beside], _starts[besideTwin]) = (far, near);
        Join(edge, outerBesideTwin);
        Join(twin, outerBeside);
        Join(beside, besideTwin);
        return true;
    }

    /// <summary>Makes each line an edge, then improves the others.</summary>
    private void Draw((Corner Start, Corner End)[] lines)
    {
        HashSet<(Corner, Corner)> there = [.. _starts.Select((start, edge) => (start, End(edge)))];
        foreach ((Corner start, Corner end) in lines.Where(line => !there.Contains(line)))
            Cut(start, end);
        foreach ((Corner start, Corner end) in lines)
        {
            _outline.Add((start, end));
            _outline.Add((end, start));
        }
        for (int edge = 0; edge < _starts.Count; edge++)
            Relax(edge);
    }

    /// <summary>Replaces the triangles that a line crosses by others on both sides of it.</summary>
    /// <remarks>To turn the edges in its way one by one may go round in circles.</remarks>
    private void Cut(Corner start, Corner end)
    {
        int edge = Enumerable.Range(0, _starts.Count).FirstOrDefault(edge => Opposite(edge) == start
            && Corner.CrossProduct(start, end, _starts[edge]) < 0 && Corner.CrossProduct(start, end, End(edge)) > 0, None);
        if (edge == None)
            return; // it has come with another line
        List<Corner> left = [start, End(edge)], right = [start, _starts[edge]]; // of the line
        List<int> crossed = [edge / 3];
        while (left[^1] != end)
        {
            edge = _twins[edge];
            crossed.Add(edge / 3);
            Corner corner = Opposite(edge);
            long side = Corner.CrossProduct(start, end, corner);
            if (side >= 0)
                left.Add(corner);
            if (side <= 0)
                right.Add(corner);
            edge = side > 0 ? Next(edge) : Before(edge);
        }
        right.Reverse();

        Dictionary<(Corner, Corner), int> edges = []; // around the new triangles, and theirs
        foreach (int twin in crossed.SelectMany(triangle => _twins.GetRange(triangle * 3, 3)).Where(twin => twin != None && !crossed.Contains(twin / 3)))
            edges.Add((_starts[twin], End(twin)), twin);
        Stack<int> free = new(crossed);
        Cover(left, 0, left.Count - 1);
        Cover(right, 0, right.Count - 1);
        foreach (int side in crossed.SelectMany(triangle => Enumerable.Range(triangle * 3, 3)))
            Join(side, edges.GetValueOrDefault((End(side), _starts[side]), None));

        void Cover(List<Corner> border, int first, int last)
        {
            if (last - first < 2)
                return;
            int top = first + 1;
            for (int i = top + 1; i < last; i++)
            {
                if (Corner.IsInCircle(border[first], border[last], border[top], border[i]))
                    top = i;
            }
            int triangle = free.Pop() * 3;
            (_starts[triangle], _starts[triangle + 1], _starts[triangle + 2]) = (border[first], border[last], border[top]);
            for (int side = triangle; side < triangle + 3; side++)
                edges.Add((_starts[side], End(side)), side);
            Cover(border, first, top);
            Cover(border, top, last);
        }
    }

    private List<Corner> Inside(HashSet<(Corner, Corner)> lines)
    {
        bool[] isInside = new bool[_starts.Count / 3];
        Stack<int> open = new(Enumerable.Range(0, _starts.Count).Where(edge => lines.Contains((_starts[edge], End(edge)))));
        List<Corner> corners = [];
        while (open.TryPop(out int edge))
        {
            int first = edge / 3 * 3;
            if (isInside[edge / 3])
                continue;
            isInside[edge / 3] = true;
            for (int side = first; side < first + 3; side++)
            {
                corners.Add(_starts[side]);
                if (!_outline.Contains((_starts[side], End(side))))
                    open.Push(_twins[side]);
            }
        }
        return corners;
    }
}
