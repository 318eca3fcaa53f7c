using Engine.Collisions;
using Engine.Rendering.Meshes;

namespace Engine.Rendering.Renderers;

/// <summary>A square of a <see cref="Terrain"/> at several levels of detail, each made when it is first needed.</summary>
internal sealed class TerrainPiece
{
    /// <summary>Along one side.</summary>
    public const int Cells = 32;

    /// <summary>One cell, two, four … drawn as one.</summary>
    private const int Levels = 5;

    private readonly Terrain _terrain;
    private readonly HeightField _heights;
    private readonly int _column, _row, _endColumn, _endRow;
    private readonly Mesh?[] _meshes = new Mesh?[Levels];
    private readonly float[] _errors = new float[Levels];

    public TerrainPiece(Terrain terrain, HeightField heights, int column, int row)
    {
        (_terrain, _heights, _column, _row) = (terrain, heights, column, row);
        _endColumn = Math.Min(column + Cells, heights.Columns - 1);
        _endRow = Math.Min(row + Cells, heights.Rows - 1);
        for (int level = 1; level < Levels; level++)
            _errors[level] = MathF.Max(_errors[level - 1], ErrorOf(1 << level));
        Bounds bounds = MeshAt(Levels - 1).Bounds;
        for (int z = row; z <= _endRow; z++)
        {
            for (int x = column; x <= _endColumn; x++)
                bounds.Encapsulate(PointAt(x, z));
        }
        Bounds = bounds;
    }

    public Bounds Bounds { get; }

    /// <summary>The simplest mesh that is off by no more than a height.</summary>
    public Mesh MeshWithin(float error)
    {
        int level = Levels - 1;
        while (_errors[level] > error)
            level--;
        return MeshAt(level);
    }

    public void Drop()
    {
        foreach (Mesh? mesh in _meshes)
            mesh?.DestroyNow();
    }

    private Mesh MeshAt(int level) => _meshes[level] ??= Make(1 << level);

    private Vector3 PointAt(int column, int row)
        => new(_heights.Size.X * column / (_heights.Columns - 1), _heights[column, row], _heights.Size.Y * row / (_heights.Rows - 1));

    /// <summary>The largest distance between the ground and the LOD that samples one height in each step.</summary>
    private float ErrorOf(int step)
    {
        float error = 0f;
        for (int row = _row; row <= _endRow; row++)
        {
            for (int column = _column; column <= _endColumn; column++)
            {
                int left = column - (column - _column) % step, low = row - (row - _row) % step;
                int right = Math.Min(left + step, _endColumn), high = Math.Min(low + step, _endRow);
                float u = right == left ? 0f : (float)(column - left) / (right - left), v = high == low ? 0f : (float)(row - low) / (high - low);
                float simple = float.Lerp(
                    float.Lerp(_heights[left, low], _heights[right, low], u), float.Lerp(_heights[left, high], _heights[right, high], u), v);
                error = MathF.Max(error, MathF.Abs(simple - _heights[column, row]));
            }
        }
        return error;
    }

    private Mesh Make(int step)
    {
        int[] columns = Stops(_column, _endColumn, step), rows = Stops(_row, _endRow, step);
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        // A skirt hides the cracks between pieces of different LODs.
        float rim = _errors[^1] + 0.05f;
        for (int z = -1; z <= rows.Length; z++)
        {
            for (int x = -1; x <= columns.Length; x++)
            {
                int column = columns[Math.Clamp(x, 0, columns.Length - 1)], row = rows[Math.Clamp(z, 0, rows.Length - 1)];
                bool isRim = x < 0 || z < 0 || x == columns.Length || z == rows.Length;
                vertices.Add(PointAt(column, row) - (isRim ? Axis.Up * rim : default));
                normals.Add(NormalAt(column, row));
                texCoords.Add(new((float)column / (_heights.Columns - 1), (float)row / (_heights.Rows - 1)));
                if (x < 0 || z < 0)
                    continue;
                int current = vertices.Count - 1, below = current - columns.Length - 2;
                triangles.AddRange([below - 1, current - 1, current, current, below, below - 1]);
            }
        }
        return new()
        {
            Name = $"ground {_column}, {_row}",
            Vertices = vertices.ToArray(),
            Normals = normals.ToArray(),
            TexCoords = texCoords.ToArray(),
            Triangles = triangles.ToArray(),
        };
    }

    private Vector3 NormalAt(int column, int row)
    {
        float cellX = _heights.Size.X / (_heights.Columns - 1), cellZ = _heights.Size.Y / (_heights.Rows - 1);
        return new Vector3(
            (_terrain.HeightAt(column - 1, row) - _terrain.HeightAt(column + 1, row)) / cellX, 2f,
            (_terrain.HeightAt(column, row - 1) - _terrain.HeightAt(column, row + 1)) / cellZ).Normalized();
    }

    private static int[] Stops(int from, int to, int step)
    {
        List<int> stops = [];
        for (int at = from; at < to; at += step)
            stops.Add(at);
        stops.Add(to);
        return [.. stops];
    }
}
