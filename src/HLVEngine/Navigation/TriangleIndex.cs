using System.Numerics;

namespace HLVEngine.Navigation;

/// <summary>Finds the triangles around a place: a uniform grid over the map, each cell with a list of what lies in it.</summary>
internal sealed class TriangleIndex
{
    /// <summary>Triangles are also found from this many metres beside them, since places on a border are never exact.</summary>
    private const float Slack = 0.01f;

    /// <summary>Cells in which a triangle is listed, on average, at most. Triangles side by side need far fewer.</summary>
    private const float MostCells = 64f;

    private readonly Vector2 _origin;
    private readonly float _cellsPerMetre;
    private readonly int _width, _depth;
    private readonly int[] _starts; // of each cell's list, and the end of the last
    private readonly int[] _triangles;

    public TriangleIndex(GroundMap map)
    {
        int count = map.Triangles.Length / 3;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (Vector3 point in map.Points)
            (min, max) = (Vector2.Min(min, Plane.Of(point)), Vector2.Max(max, Plane.Of(point)));
        Vector2 size = count == 0 ? Vector2.One : Vector2.Max(max - min, Vector2.One);
        _origin = count == 0 ? default : min;
        _cellsPerMetre = MathF.Min(MathF.Sqrt(8f * (count + 1) / size.X / size.Y), FinestGrid(map));
        _width = (int)(size.X * _cellsPerMetre) + 1;
        _depth = (int)(size.Y * _cellsPerMetre) + 1;

        List<(int Cell, int Triangle)> entries = [];
        for (int triangle = 0; triangle < count; triangle++)
        {
            Vector2 a = Plane.Of(map.Points[map.Triangles[3 * triangle]]), b = Plane.Of(map.Points[map.Triangles[3 * triangle + 1]]),
                c = Plane.Of(map.Points[map.Triangles[3 * triangle + 2]]);
            (_, int near, _, int far) = CellsBetween(Vector2.Min(a, Vector2.Min(b, c)) - new Vector2(Slack), Vector2.Max(a, Vector2.Max(b, c)) + new Vector2(Slack));
            for (int z = near; z <= far; z++)
            {
                float low = _origin.Y + z / _cellsPerMetre - Slack, high = _origin.Y + (z + 1) / _cellsPerMetre + Slack;
                (float from, float to) = (float.MaxValue, float.MinValue);
                Widen(a, b, low, high, ref from, ref to);
                Widen(b, c, low, high, ref from, ref to);
                Widen(c, a, low, high, ref from, ref to);
                (int left, _, int right, _) = CellsBetween(new(from - Slack, low), new(to + Slack, high));
                for (int x = left; x <= right; x++)
                    entries.Add((z * _width + x, triangle));
            }
        }

        _starts = new int[_width * _depth + 1];
        foreach ((int cell, _) in entries)
            _starts[cell + 1]++;
        for (int cell = 0; cell < _width * _depth; cell++)
            _starts[cell + 1] += _starts[cell];
        _triangles = new int[entries.Count];
        int[] next = [.. _starts];
        foreach ((int cell, int triangle) in entries)
            _triangles[next[cell]++] = triangle;
    }

    /// <summary>The cells for each metre with which the lists don't get longer than allowed: a file may lay triangles over each other.</summary>
    private static float FinestGrid(GroundMap map)
    {
        int count = map.Triangles.Length / 3;
        float areas = 0f, sides = 0f;
        for (int i = 0; i < 3 * count; i += 3)
        {
            Vector2 a = Plane.Of(map.Points[map.Triangles[i]]), b = Plane.Of(map.Points[map.Triangles[i + 1]]), c = Plane.Of(map.Points[map.Triangles[i + 2]]);
            Vector2 size = Vector2.Max(a, Vector2.Max(b, c)) - Vector2.Min(a, Vector2.Min(b, c));
            areas += size.X * size.Y;
            sides += size.X + size.Y;
        }
        float half = MostCells / 2f * (count + 1);
        return MathF.Min(MathF.Sqrt(half / areas), half / sides);
    }

    /// <summary>What may lie under a place.</summary>
    public ReadOnlySpan<int> At(Vector2 position)
    {
        Vector2 cell = (position - _origin) * _cellsPerMetre;
        return cell.X >= 0f && cell.X < _width && cell.Y >= 0f && cell.Y < _depth ? In((int)cell.Y * _width + (int)cell.X) : [];
    }

    /// <summary>What may lie in a rectangle, each triangle once.</summary>
    public IEnumerable<int> Between(Vector2 min, Vector2 max)
    {
        HashSet<int> found = [];
        (int left, int near, int right, int far) = CellsBetween(min, max);
        for (int z = near; z <= far; z++)
        {
            for (int x = left; x <= right; x++)
            {
                foreach (int triangle in In(z * _width + x))
                    found.Add(triangle);
            }
        }
        return found;
    }

    private ReadOnlySpan<int> In(int cell) => _triangles.AsSpan(_starts[cell].._starts[cell + 1]);

    private (int Left, int Near, int Right, int Far) CellsBetween(Vector2 min, Vector2 max)
    {
        Vector2 last = new(_width - 1, _depth - 1);
        Vector2 from = Vector2.Clamp((min - _origin) * _cellsPerMetre, Vector2.Zero, last), to = Vector2.Clamp((max - _origin) * _cellsPerMetre, Vector2.Zero, last);
        return ((int)from.X, (int)from.Y, (int)to.X, (int)to.Y);
    }

    /// <summary>Widens a stretch along x by what an edge covers between two values of z.</summary>
    private static void Widen(Vector2 start, Vector2 end, float low, float high, ref float from, ref float to)
    {
        if (MathF.Max(start.Y, end.Y) < low || MathF.Min(start.Y, end.Y) > high)
            return;
        float height = end.Y - start.Y;
        float first = height == 0f ? start.X : float.Lerp(start.X, end.X, Math.Clamp((low - start.Y) / height, 0f, 1f));
        float last = height == 0f ? end.X : float.Lerp(start.X, end.X, Math.Clamp((high - start.Y) / height, 0f, 1f));
        (from, to) = (MathF.Min(from, MathF.Min(first, last)), MathF.Max(to, MathF.Max(first, last)));
    }
}
