using System.Numerics;

namespace HLVEngine.Navigation;

/// <summary>The ground of the open map, with the obstacles that stand on it for a while.</summary>
internal sealed class MapGround(GroundMap map)
{
    /// <summary>Metres from the ground within which a way may start and end: people click on trees and stand on steps.</summary>
    private const float Reach = 2f;

    /// <summary>Metres before a border at which a straight way ends, so that its end is on the ground.</summary>
    private const float Gap = 0.01f;

    private readonly GroundMesh _whole = new(map);
    private readonly List<BoxObstacle> _obstacles = [];
    private readonly List<BoxObstacle> _grown = []; // grown by a body's size
    private GroundMesh? _cut; // none while no obstacle stands
    private PathFinder? _finder;
    private bool _hasChanged;

    public WalkBitmap Cells => map.Cells;

    public IReadOnlyList<BoxObstacle> Obstacles => _obstacles;

    /// <summary>The ground that is free now.</summary>
    private GroundMesh Free => _cut ?? _whole;

    public bool IsValid(Vector2 position) => Free.FindFace(position) != GroundMesh.None;

    /// <summary>Goes straight over the ground as far as it is free. Normal: where the border faces that stopped the way, or zero.</summary>
    public (Vector3 End, Vector3 Normal) Follow(Vector3 from, Vector3 to)
    {
        Vector2 start = Plane.Of(from), end = Plane.Of(to);
        int face = Free.FindFace(start);
        if (face == GroundMesh.None)
            return (from, default);
        int border = Free.Follow(ref face, start, ref end);
        if (border == GroundMesh.None)
            return (Free.PointAt(face, end), default);
        float length = Vector2.Distance(start, end);
        end = length > Gap ? Vector2.Lerp(end, start, Gap / length) : start;
        return (Free.PointAt(face, end), Free.NormalOf(border));
    }

    public bool IsBlocked(Vector3 from, Vector3 to) => _grown.Exists(box => box.IsCrossedBy(from, to));

    public int FindPath(Vector3 from, Vector3 to, Span<Vector3> path)
    {
        Vector2 start = Plane.Of(from), end = Plane.Of(to);
        int first = Free.FindNearest(ref start, Reach), last = Free.FindNearest(ref end, Reach);
        if (first == GroundMesh.None || last == GroundMesh.None)
            return 0;
        (from, to) = (Free.PointAt(first, start), Free.PointAt(last, end));
        if (path.Length >= 2 && IsFree(first, from, to))
        {
            (path[0], path[1]) = (from, to);
            return 2;
        }
        return Straighten(path[..(_finder ??= new()).Find(Free, first, from, last, to, path)]);
    }

    public void ForgetSearches() => _finder = null;

    public void Add(BoxObstacle box)
    {
        if (!float.IsFinite(box.Volume)) // it would keep all others from counting
        {
            LibraryLog.Warning($"{box} is no box that could stand in the way");
            return;
        }
        _obstacles.Add(box);
        _hasChanged = true;
    }

    /// <summary>Removes the smallest box that holds both points.</summary>
    public void Remove(Vector3 a, Vector3 b)
    {
        int smallest = -1;
        for (int i = 0; i < _obstacles.Count; i++)
        {
            if (_obstacles[i].Holds(a) && _obstacles[i].Holds(b) && (smallest < 0 || _obstacles[i].Volume < _obstacles[smallest].Volume))
                smallest = i;
        }
        if (smallest < 0)
            return;
        _obstacles.RemoveAt(smallest);
        _hasChanged = true;
    }

    public void RemoveAll()
    {
        _obstacles.Clear();
        _hasChanged = true;
    }

    /// <summary>Makes added and removed obstacles count.</summary>
    public void Update()
    {
        if (!_hasChanged)
            return;
        _hasChanged = false;
        _grown.Clear();
        _cut = _obstacles.Count == 0 ? null : new(_whole);
        foreach (BoxObstacle box in _obstacles)
        {
            BoxObstacle grown = box.GrownBy(map.BodyRadius, map.BodyHeight);
            _grown.Add(grown);
            _cut!.Cut(grown);
        }
    }

    /// <summary>The free triangles, three corners each.</summary>
    public List<Vector3> Triangles() => Free.Triangles();

    private bool IsFree(int face, Vector3 from, Vector3 to)
    {
        Vector2 end = Plane.Of(to);
        return face != GroundMesh.None && Free.Follow(ref face, Plane.Of(from), ref end) == GroundMesh.None;
    }

    /// <summary>Leaves the bends out that the ground doesn't ask for, such as the second one at the same corner.</summary>
    /// <returns>How many points are left.</returns>
    private int Straighten(Span<Vector3> path)
    {
        int count = Math.Min(path.Length, 1);
        for (int i = 1; i < path.Length; i++)
        {
            if (i == path.Length - 1 || !IsFree(Free.FindFace(Plane.Of(path[count - 1])), path[count - 1], path[i + 1]))
                path[count++] = path[i];
        }
        return count;
    }
}
