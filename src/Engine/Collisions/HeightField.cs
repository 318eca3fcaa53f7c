/*
 * Stores a grid of heights and makes its triangles on demand, so only the heights take memory. A
 * triangle's index encodes its cell and which half of it is meant; Cast and Collect hand out such
 * indices, and TriangleAt and TextureCoordinateAt decode them. Both searches turn positions into
 * cells with CellOf and look only at cells near the ray or box. Nothing changes after
 * construction.
 */
namespace Engine.Collisions;

/// <summary>Ground as a grid of heights: from (0, 0) to its size in x and z, each cell two triangles.</summary>
[NotForScripts]
public sealed class HeightField : Surface
{
    private readonly float[] _heights;
    private readonly Vector2 _cell;
    private readonly float _lowest, _highest;

    /// <param name="heights">Row after row, each from low to high x; the rows from low to high z.</param>
    /// <param name="columns">Heights in a row, at least 2.</param>
    /// <param name="size">The size in x and z.</param>
    public HeightField(ReadOnlySpan<float> heights, int columns, Vector2 size)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(columns, 2);
        // Two full rows are the least that make a cell; with one, the cell size below would divide
        // by zero.
        ArgumentOutOfRangeException.ThrowIfLessThan(heights.Length, 2 * columns);
        Columns = columns;
        Rows = heights.Length / columns;
        // Copies whole rows only: of 11 heights in 4 columns, 2 rows are kept and the last 3
        // values dropped.
        _heights = heights[..(Columns * Rows)].ToArray();
        Size = size;
        _cell = size / new Vector2(Columns - 1, Rows - 1);
        _lowest = _heights.Min();
        _highest = _heights.Max();
    }

    public int Columns { get; }

    public int Rows { get; }

    public Vector2 Size { get; }

    public override Bounds Bounds => Bounds.FromMinMax(new(0f, _lowest, 0f), new(Size.X, _highest, Size.Y));

    /// <summary>The height at a grid point.</summary>
    public float this[int column, int row] => _heights[row * Columns + column];

    internal override Triangle TriangleAt(int index)
    {
        // Undoes 2 * (row * (Columns - 1) + column) + half. With 4 columns, index 9 is the second
        // half of cell 4, at column 1, row 1.
        int column = index / 2 % (Columns - 1), row = index / 2 / (Columns - 1);
        return index % 2 == 0
            ? new(PointAt(column, row), PointAt(column, row + 1), PointAt(column + 1, row + 1))
            : new(PointAt(column, row), PointAt(column + 1, row + 1), PointAt(column + 1, row));
    }

    internal override Vector2 TextureCoordinateAt(int index, Vector2 weights)
    {
        Triangle triangle = TriangleAt(index);
        Vector3 point = triangle.A * (1f - weights.X - weights.Y) + triangle.B * weights.X + triangle.C * weights.Y;
        return new Vector2(point.X, point.Z) / Size;
    }

    internal override bool Cast(Vector3 origin, Vector3 direction, ref float length, out int triangle, out Vector2 weights)
    {
        triangle = -1;
        weights = default;
        Vector3 inverse = RayMath.Inverse(direction);
        Bounds bounds = Bounds;
        if (!new BoxTest(origin, inverse).Meets(bounds.Min, bounds.Max, length, out float entry))
            return false;

        // Grid traversal (DDA): from cell to cell along the ray, until it hits or leaves the field.
        Vector3 start = origin + direction * entry;
        // Clamped, so a ray that enters exactly on the far edge still begins in the last cell.
        int column = CellOf(start.X, _cell.X, Columns), row = CellOf(start.Z, _cell.Y, Rows);
        int stepX = inverse.X > 0f ? 1 : -1, stepZ = inverse.Z > 0f ? 1 : -1; // the inverse also tells 0 from -0
        while (column >= 0 && column < Columns - 1 && row >= 0 && row < Rows - 1)
        {
            // Distance from the origin, not from the entry point, to the next border in x, so it
            // compares directly with length.
            float exitX = ((column + (stepX > 0 ? 1 : 0)) * _cell.X - origin.X) * inverse.X;
            float exitZ = ((row + (stepZ > 0 ? 1 : 0)) * _cell.Y - origin.Z) * inverse.Z;
            int first = 2 * (row * (Columns - 1) + column);
            for (int i = first; i < first + 2; i++)
            {
                Triangle candidate = TriangleAt(i);
                if (!RayMath.HitsTriangle(origin, direction, candidate, out float distance, out Vector2 shares) || distance > length)
                    continue;
                // Shortening the length makes the second triangle win only if it is no farther
                // than the first.
                length = distance;
                triangle = i;
                weights = shares;
            }
            // Cells come in order along the ray, so a hit here can't be beaten by a later cell.
            if (triangle >= 0 || MathF.Min(exitX, exitZ) > length)
                break;
            if (exitX < exitZ)
                column += stepX;
            else
                row += stepZ;
        }
        return triangle >= 0;
    }

    internal override void Collect(Vector3 min, Vector3 max, List<int> triangles)
    {
        // Needed before the clamping below, which would pull a box beside the field onto its edge
        // cells.
        if (max.X < 0f || max.Z < 0f || min.X > Size.X || min.Z > Size.Y || max.Y < _lowest || min.Y > _highest)
            return;
        int firstColumn = CellOf(min.X, _cell.X, Columns), lastColumn = CellOf(max.X, _cell.X, Columns);
        int firstRow = CellOf(min.Z, _cell.Y, Rows), lastRow = CellOf(max.Z, _cell.Y, Rows);
        for (int row = firstRow; row <= lastRow; row++)
        {
            for (int column = firstColumn; column <= lastColumn; column++)
            {
                float a = this[column, row], b = this[column + 1, row], c = this[column, row + 1], d = this[column + 1, row + 1];
                if (MathF.Max(MathF.Max(a, b), MathF.Max(c, d)) < min.Y || MathF.Min(MathF.Min(a, b), MathF.Min(c, d)) > max.Y)
                    continue;
                int first = 2 * (row * (Columns - 1) + column);
                triangles.Add(first);
                triangles.Add(first + 1);
            }
        }
    }

    private Vector3 PointAt(int column, int row) => new(column * _cell.X, this[column, row], row * _cell.Y);

    /// <summary>
    /// The last grid point starts no cell: with 5 points 2 apart, position 8 gives 4 and is clamped
    /// to 3.
    /// </summary>
    private static int CellOf(float position, float cell, int points) => Math.Clamp((int)MathF.Floor(position / cell), 0, points - 2);
}
