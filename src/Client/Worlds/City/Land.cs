using System.Text;
using Client.Core.Files;
using Engine.Assets;
using Engine.Collisions;

namespace Client.Worlds.City;

/// <summary>The ground of a city: a grid around the world's origin whose cells are free, taken by a building, or no ground.</summary>
/// <remarks>Cells are counted from the corner with the lowest x and z; a building is where its lowest corner is.</remarks>
[ForScripts]
public sealed class Land : ScriptComponent
{
    private const string CellFile = "data/MapConfigs/mapconfig.txt";
    private const string GroundTag = "Ground", BuildingTag = "Building";
    private const int Free = 0, NoGround = -1;

    /// <summary>Just above the ground, so that markers on it are seen.</summary>
    private const float CellHeight = 0.01f;

    /// <summary>On a side; a scene may ask for more than there is memory for.</summary>
    private const int MostCells = 2000;

    private int[,] _cells = new int[0, 0];
    private int[,]? _usable; // for each cell the side of the largest free square that begins there

    /// <summary>The size of a cell on x and z.</summary>
    public Vector2 unitSize = Vector2.One;

    /// <summary>The number of cells on x and z.</summary>
    public Vector2 mapSize = Vector2.One;

    /// <summary>Larger buildings aren't looked for.</summary>
    public int buildingSizeMax;

    /// <summary>For scripts that show the cells.</summary>
    public GameObject? goTile, goTileRoot;

    /// <summary>Writes the cell file from the ground's colliders in place of reading it.</summary>
    [NotForScripts]
    public bool exportCellFile;

    public MainCity? mainCity;

    private int Width => Math.Clamp((int)mapSize.X, 0, MostCells);

    private int Height => Math.Clamp((int)mapSize.Y, 0, MostCells);

    public override void OnStart()
    {
        foreach (Building building in GetComponentsInChildren<Building>())
        {
            building.land = this;
            building.Init();
        }
        if (exportCellFile)
        {
            SafeFile.Write(Path.Join(AppPaths.Data, "MapConfigs/mapconfig.txt"), Encoding.UTF8.GetBytes(BuildCellsFromGround()));
            return;
        }
        Log.Info($"Land Start     filePath{CellFile}");
        LoadCells();
    }

    /// <summary>Works out where squares are free; from then on that is kept up to date.</summary>
    public void CreateUsableRange()
    {
        _usable = new int[Width, Height];
        RefreshUsableRange(Vector2.Zero, mapSize);
    }

    /// <summary>The side of the largest free square that begins at a cell.</summary>
    public int GetCellUsableRange(int x, int y)
    {
        for (int side = 0; side < buildingSizeMax; side++)
        {
            for (int i = 0; i <= side; i++)
            {
                if (!IsFree(x + side, y + i) || !IsFree(x + i, y + side))
                    return side;
            }
        }
        return buildingSizeMax;
    }

    /// <summary>Takes the cells of a building that has landed, and frees those of any other.</summary>
    public void OccupySet(Building building)
    {
        int value = building.buildingStatus == BuildingStatus.Landed ? building.id : Free;
        (int left, int low) = ((int)building.curPos.X, (int)building.curPos.Y);
        for (int x = Math.Max(left, 0); x < Math.Min(left + (long)building.size.X, _cells.GetLength(0)); x++)
        {
            for (int y = Math.Max(low, 0); y < Math.Min(low + (long)building.size.Y, _cells.GetLength(1)); y++)
                _cells[x, y] = value;
        }
        RefreshUsableRange(building.curPos - new Vector2(buildingSizeMax - 1), building.curPos + building.size - Vector2.One);
    }

    /// <summary>Whether a building of some size would fit.</summary>
    public bool IsVacant(Vector2 cell, Vector2 size)
    {
        if (cell.X < 0f || cell.Y < 0f || _cells.Length < 2)
            return false;
        for (int x = 0; x < (int)size.X; x++)
        {
            for (int y = 0; y < (int)size.Y; y++)
            {
                if (!IsFree((int)cell.X + x, (int)cell.Y + y))
                    return false;
            }
        }
        return true;
    }

    /// <summary>Where the grid begins: x and z in the world.</summary>
    public Vector2 GetZeroPoint() => mapSize * unitSize * -0.5f;

    public Vector3 TilePosToWorldPos(Vector2 cell)
    {
        Vector2 position = GetZeroPoint() + new Vector2((int)ClampIndex(cell.X, Width - 1), (int)ClampIndex(cell.Y, Height - 1)) * unitSize;
        return new(position.X, CellHeight, position.Y);
    }

    /// <summary>The cell whose corner is nearest; one past the last at the far edges.</summary>
    public Vector2 GetTilePos(Vector3 position)
    {
        Vector2 zero = GetZeroPoint(), corner = Vector2.Clamp(new(position.X, position.Z), zero, -zero);
        Vector2 cell = (corner - zero) / unitSize;
        return new(MathF.Round(cell.X), MathF.Round(cell.Y));
    }

    public void Move(GameObject? target, Vector2 cell) => target.IfExists()?.Transform.Position = TilePosToWorldPos(cell);

    /// <summary>Whether a whole cell has ground below it: its corners and its middle.</summary>
    public bool IsTileInGround(Vector3 corner)
        => IsInGround(corner) && IsInGround(corner + new Vector3(0f, 0f, unitSize.Y)) && IsInGround(corner + new Vector3(unitSize.X, 0f, 0f))
            && IsInGround(corner + new Vector3(unitSize.X, 0f, unitSize.Y)) && IsInGround(corner + new Vector3(unitSize.X, 0f, unitSize.Y) / 2f);

    /// <summary>Whether the first thing from above is ground, or a building on it.</summary>
    public bool IsInGround(Vector3 position)
        => Physics.RayCast(position with { Y = 300f }, -Axis.Up, out RayHit hit)
            && hit.GameObject is { } thing && (thing.CompareTag(GroundTag) || thing.CompareTag(BuildingTag));

    /// <summary>The nearest cell where a square fits; the point's own cell, fit or not, when there is none.</summary>
    /// <param name="rings">How far to look: 1 is the cell itself, each more is the ring around those.</param>
    /// <param name="size">The side of the square.</param>
    public Vector2 GetUsablePosBySize(Vector3 position, int rings, int size)
    {
        Vector2 start = GetTilePos(position);
        (int x, int y) = ((int)start.X, (int)start.Y);
        rings = Math.Min(rings, Math.Max(Width, Height) + 1); // those further out lie beside the grid
        for (int ring = 0; ring < rings && _usable is not null; ring++)
        {
            for (int i = -ring; i <= ring; i++)
            {
                if (Fits(x + i, y - ring, size))
                    return new(x + i, y - ring);
                if (Fits(x + i, y + ring, size))
                    return new(x + i, y + ring);
            }
            for (int i = -ring; i <= ring; i++)
            {
                if (Fits(x - ring, y + i, size))
                    return new(x - ring, y + i);
                if (Fits(x + ring, y + i, size))
                    return new(x + ring, y + i);
            }
        }
        return start;
    }

    private static float ClampIndex(float value, int last) => MathF.Max(MathF.Min(value, last), 0f);

    private bool IsCell(int x, int y) => x >= 0 && y >= 0 && x < _cells.GetLength(0) && y < _cells.GetLength(1);

    private bool IsFree(int x, int y) => IsCell(x, y) && _cells[x, y] == Free;

    private bool Fits(int x, int y, int size) => IsCell(x, y) && _usable![x, y] >= size;

    /// <summary>Looks again at the cells of a rectangle, its last ones included.</summary>
    private void RefreshUsableRange(Vector2 from, Vector2 to)
    {
        if (_usable is null)
            return;
        for (int y = Math.Min((int)to.Y, _usable.GetLength(1) - 1); y >= Math.Max((int)from.Y, 0); y--)
        {
            for (int x = Math.Min((int)to.X, _usable.GetLength(0) - 1); x >= Math.Max((int)from.X, 0); x--)
            {
                int around = Math.Min(UsableAt(x + 1, y + 1), Math.Min(UsableAt(x + 1, y), UsableAt(x, y + 1)));
                _usable[x, y] = IsFree(x, y) ? Math.Min(around + 1, buildingSizeMax) : 0;
            }
        }
    }

    private int UsableAt(int x, int y) => x < _usable!.GetLength(0) && y < _usable.GetLength(1) ? _usable[x, y] : 0;

    /// <returns>The cells as their file lists them.</returns>
    private string BuildCellsFromGround()
    {
        StringBuilder text = new();
        _cells = new int[Width, Height];
        for (int x = 0; x < Width; x++)
        {
            for (int y = 0; y < Height; y++)
            {
                _cells[x, y] = IsTileInGround(TilePosToWorldPos(new(x, y))) ? Free : NoGround;
                text.Append($"{x},{y},{_cells[x, y]}\n");
            }
        }
        return text.ToString();
    }

    /// <summary>Reads the cell file: a line "x,y,value" for each cell. Cells that it doesn't name are free.</summary>
    private void LoadCells()
    {
        _cells = new int[Width, Height];
        foreach (string line in NativeFileReader.ReadAllText(CellFile).Split('\n'))
        {
            if (line.Split(',') is not [var first, var second, var third])
                continue;
            if (!int.TryParse(first, out int x) || !int.TryParse(second, out int y) || !int.TryParse(third, out int value))
                Log.Warning($"{CellFile} has a line that is no cell: {line.Trim()}");
            else if (IsCell(x, y))
                _cells[x, y] = value;
        }
    }
}
