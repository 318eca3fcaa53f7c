using Engine.Collisions;
using Engine.Rendering.Drawing;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>Draws the ground that the <see cref="TerrainCollider"/> beside it has, in pieces that get simpler with distance.</summary>
[ForScripts]
public sealed class Terrain : Renderer, IListed<Terrain>
{
    private readonly List<TerrainPiece> _pieces = [];
    private HeightField? _heights;

    /// <summary>The terrain that has been on for the longest time; none without one.</summary>
    public static Terrain? Active => World.Active<Terrain>().First;

    /// <summary>By how many pixels the simplified ground may be off.</summary>
    [Saved]
    public float PixelError { get; set => field = Math.Clamp(value, 1f, 200f); } = 5f;

    /// <summary>The terrain on the side of low x, which shares the light along the common edge; so do the other three.</summary>
    public Terrain? Left { get; private set; }

    public Terrain? Top { get; private set; }

    public Terrain? Right { get; private set; }

    public Terrain? Bottom { get; private set; }

    public override Bounds Bounds => (Heights?.Bounds ?? default).Transform(Transform.LocalToWorld);

    private HeightField? Heights => GetComponent<TerrainCollider>()?.Heights;

    /// <summary>Tells the terrain which others touch it: at low x, high z, high x and low z.</summary>
    public void SetNeighbors(Terrain? left, Terrain? top, Terrain? right, Terrain? bottom)
    {
        (Left, Top, Right, Bottom) = (left, top, right, bottom);
        _heights = null; // the light along the edges has changed
    }

    public override void OnDestroy() => DropPieces();

    /// <summary>The height at a grid point, also one step beyond an edge where a neighbour goes on.</summary>
    internal float HeightAt(int column, int row)
    {
        HeightField own = _heights!;
        (Terrain? owner, int shiftX, int shiftZ) = column < 0 ? (Left, 1, 0) : column >= own.Columns ? (Right, -1, 0)
            : row < 0 ? (Bottom, 0, 1) : row >= own.Rows ? (Top, 0, -1) : (this, 0, 0);
        HeightField? field = owner.Exists() ? owner.Heights : null;
        if (owner != this && field is not null && (field.Columns, field.Rows) == (own.Columns, own.Rows))
            return field[column + shiftX * (own.Columns - 1), row + shiftZ * (own.Rows - 1)] + owner!.Transform.Position.Y - Transform.Position.Y;
        return own[Math.Clamp(column, 0, own.Columns - 1), Math.Clamp(row, 0, own.Rows - 1)];
    }

    protected internal override void Draw(DrawList list)
    {
        if (Heights is not { } heights || MaterialOf(0) is not { } material)
            return;
        if (_heights != heights)
        {
            DropPieces();
            _heights = heights;
            for (int row = 0; row < heights.Rows - 1; row += TerrainPiece.Cells)
            {
                for (int column = 0; column < heights.Columns - 1; column += TerrainPiece.Cells)
                    _pieces.Add(new(this, heights, column, row));
            }
        }

        Matrix4x4 matrix = Transform.LocalToWorld;
        Frustum? seen = list.Camera is { } camera && !list.IsForShadows ? new(camera.WorldToCamera * camera.Projection) : null;
        foreach (TerrainPiece piece in _pieces)
        {
            Bounds bounds = piece.Bounds.Transform(matrix);
            if (seen is { } frustum && !frustum.Intersects(bounds))
                continue;
            float allowed = list.Camera is null ? 0f : PixelError * PixelSizeAt(bounds, list.Camera);
            list.Add(new() { Mesh = piece.MeshWithin(allowed), Material = material, Matrix = matrix, SortingOrder = SortingOrder, Renderer = this });
        }
    }

    /// <summary>How much of the world one pixel covers at the nearest point of a box.</summary>
    private static float PixelSizeAt(in Bounds bounds, Camera camera)
    {
        Vector3 eye = camera.Transform.Position;
        return camera.VisibleHeight(Vector3.Distance(bounds.ClosestPoint(eye), eye)) / Math.Max(camera.PixelHeight, 1);
    }

    private void DropPieces()
    {
        foreach (TerrainPiece piece in _pieces)
            piece.Drop();
        _pieces.Clear();
    }
}
