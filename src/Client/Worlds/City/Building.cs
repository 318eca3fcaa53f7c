using Client.Worlds.Ground;

namespace Client.Worlds.City;

/// <summary>Something that the player places on a <see cref="Land"/>.</summary>
[ForScripts]
public sealed class Building : ScriptComponent
{
    /// <summary>Where buildings are kept that have no place.</summary>
    private const float Underground = -1000f;

    private static readonly Color Fits = new(0f, 1f, 0f, 0.5f), Overlaps = new(1f, 0f, 0f, 0.5f);

    /// <summary>The cell that it goes back to when a move is cancelled.</summary>
    [NotForScripts]
    public Vector2 landedPos;

    /// <summary>The cell of its lowest corner.</summary>
    public Vector2 curPos;

    /// <summary>In cells.</summary>
    public Vector2 size = Vector2.One;

    /// <summary>Shows in green or red whether it fits.</summary>
    public GameObject? goArea;

    public GameObject? goModel, goGround, goCollider;

    /// <summary>What is put into its place.</summary>
    public GameObject? goRoot;

    /// <summary>Where the camera looks at it from.</summary>
    public GameObject? goForceCameraRoot;

    public Land? land;
    public MainCity? mainCity;

    /// <summary>Each is seen in one status.</summary>
    public GameObject? statusLandRoot, statusSelectRoot, statusMoveRoot;

    /// <summary>The kind of building; its cells get this number.</summary>
    [Saved]
    public int id { get; set => Rename(ref field, value); }

    /// <summary>This very building, as the server calls it; empty while nobody has it.</summary>
    [Saved]
    public string uid { get; set => Rename(ref field, value ?? ""); } = "";

    public BuildingStatus buildingStatus;

    /// <summary>Whether it fits where it is.</summary>
    public bool landable = true;

    public BuildingStatus lastStatus;

    private Land Grid => land.Exists() ? land : throw new InvalidOperationException($"the building {Name} has no land");

    public override void OnStart() => Init();

    /// <summary>Finds out in which cell it stands.</summary>
    public void Init()
    {
        if (land.Exists() && goRoot.Exists())
            curPos = land.GetTilePos(goRoot.Transform.Position);
        landedPos = curPos;
    }

    /// <summary>Makes it one that nobody has placed.</summary>
    public void InitBuilding()
    {
        landable = false;
        buildingStatus = lastStatus = BuildingStatus.None;
        uid = "";
        Init();
    }

    public void CheckLandable()
    {
        landable = Grid.IsVacant(curPos, size);
        GroundProbe.SetRendererColor(goArea, landable ? Fits : Overlaps);
    }

    /// <summary>Puts it into a cell.</summary>
    public void Move(int x, int y) => MoveTo(new(x, y));

    /// <summary>Lets it follow the pointer while it is being moved.</summary>
    public void Move(Vector3 position)
    {
        if (buildingStatus == BuildingStatus.Move)
            MoveTo(Grid.GetTilePos(position));
    }

    /// <summary>Scripts may call it; heights follow by themselves.</summary>
    public void UpdateHeight() { }

    public void Select()
    {
        if (buildingStatus == BuildingStatus.Landed)
            ChangeStatus(BuildingStatus.Select);
    }

    public void CancelSelect() => ChangeStatus(BuildingStatus.Landed);

    /// <summary>Takes it off its cells, to be moved.</summary>
    public void StartMove()
    {
        if (buildingStatus == BuildingStatus.Move)
            return;
        LeaveCells(BuildingStatus.Move);
        CheckLandable();
    }

    /// <summary>Leaves it where it was moved to; false when it doesn't fit there.</summary>
    public bool OKMove()
    {
        if (buildingStatus != BuildingStatus.Move)
            return false;
        CheckLandable();
        if (!landable)
            return false;
        TakeCells();
        landedPos = curPos;
        return true;
    }

    /// <summary>Puts it back to where it was before it was moved.</summary>
    public void CancelMove()
    {
        if (buildingStatus != BuildingStatus.Move)
            return;
        Move((int)landedPos.X, (int)landedPos.Y);
        if (lastStatus == BuildingStatus.None)
            ChangeStatus(BuildingStatus.None); // the cells there aren't its own
        else
            TakeCells();
    }

    /// <summary>Places it as the server says, if it fits.</summary>
    public void UpdateBuildingData(Vector2 cell)
    {
        LeaveCells(BuildingStatus.None);
        Move((int)cell.X, (int)cell.Y);
        landedPos = curPos;
        if (landable)
            TakeCells();
    }

    /// <summary>Takes it from the ground and from its owner.</summary>
    public void DeleteReilding()
    {
        uid = "";
        LeaveCells(BuildingStatus.None);
    }

    public override void OnLateFrame()
    {
        if (!goRoot.Exists())
            return;
        Vector3 position = goRoot.Transform.LocalPosition;
        goRoot.Transform.LocalPosition = position with { Y = buildingStatus == BuildingStatus.None ? Underground : 0f };
    }

    private void Rename<T>(ref T name, T value) where T : IEquatable<T>
    {
        if (name.Equals(value))
            return;
        name = value;
        mainCity.IfExists()?.NoteFree(this);
    }

    private void MoveTo(Vector2 cell)
    {
        curPos = cell;
        Grid.Move(goRoot, cell);
        CheckLandable();
    }

    private void LeaveCells(BuildingStatus status)
    {
        bool hasCells = buildingStatus is BuildingStatus.Landed or BuildingStatus.Select;
        ChangeStatus(status);
        if (hasCells)
            Grid.OccupySet(this);
    }

    private void TakeCells()
    {
        ChangeStatus(BuildingStatus.Landed);
        Grid.OccupySet(this);
    }

    private void ChangeStatus(BuildingStatus status)
    {
        Log.Info($"Land  ChangeStatus    {status}");
        lastStatus = buildingStatus;
        buildingStatus = status;
        statusLandRoot.IfExists()?.SetActive(status == BuildingStatus.Landed);
        statusSelectRoot.IfExists()?.SetActive(status == BuildingStatus.Select);
        statusMoveRoot.IfExists()?.SetActive(status == BuildingStatus.Move);
    }
}
