using Client.Lua;
using Engine.Rendering.Views;
using Engine.WKit.Tweens;

namespace Client.Worlds.City;

/// <summary>The root of a city: lets the player look around, choose buildings and move them. Scripts are told what happens.</summary>
[ForScripts]
[Unread("buildingsList")]
public sealed partial class MainCity : ScriptComponent
{
    private readonly Dictionary<int, Queue<Building>> _free = []; // by kind; some may have got an owner since
    private List<Building> _buildings = [];
    private Vector3? _savedCameraPosition; // while the camera is at a building's own place for it

    public Camera? sceneCamera;

    public GameObject? goCamera;

    /// <summary>Where new buildings are put.</summary>
    public GameObject? buildingRoot;

    /// <summary>The heights between which one can zoom.</summary>
    public float cameraMoveMax, cameraMoveMin;

    /// <summary>The camera's height when it goes to a chosen building.</summary>
    public float selectCameraY = 30f;

    /// <summary>How far from the world's origin one can look, and how much more for each metre of the camera's height.</summary>
    public float carmeraRadius = 50f, cameraRadiusChangeValue = 0.12f;

    /// <summary>Shows the cells while a building is being moved.</summary>
    public GameObject? goGrid;

    [NotSaved]
    public Land? land;

    /// <summary>How fast the view follows the pointer, and how much faster with height.</summary>
    public float dragRate, dragDisScale;

    /// <summary>Whether the ground stays under the pointer and under two fingers, at any speed that this takes.</summary>
    [NotForScripts]
    public bool holdsGround;

    /// <summary>How fast two fingers and the wheel zoom.</summary>
    public float zoomScale = 1f;

    /// <summary>Pixels that the pointer goes before it drags.</summary>
    public float dragJudge = 10f;

    public WKTweenPosition? cameraTP;

    /// <summary>Stands for a place where there is nothing.</summary>
    public static Vector3 Vector3Invalid { get; } = new(-9999f);

    public Building[] buildingsList { get => [.. _buildings]; set => TakeBuildings(value); }

    public Building? SelectBuilding { get; private set; }

    private BuildStatus Status { get; set; }

    public override void OnStart()
    {
        goGrid.IfExists()?.SetActive(false);
        if (goCamera.Exists())
        {
            cameraTP = goCamera.GetOrAddComponent<WKTweenPosition>();
            cameraTP.Enabled = false; // until there is somewhere to go
            cameraTP.WorldSpace = true;
        }
        RefreshBuildingList();
    }

    /// <summary>Collects the buildings and the land anew.</summary>
    public void RefreshBuildingList()
    {
        TakeBuildings(GetComponentsInChildren<Building>());
        land = GetComponentInChildren<Land>();
        land?.mainCity = this;
    }

    public Building? GetBuilding(string uid) => _buildings.Find(building => building.Exists() && building.uid == uid);

    /// <summary>A building of a kind that nobody has: one that is there, or a new one. None when there is no such kind.</summary>
    public Building? GetNewBuilding(int id)
    {
        while (_free.GetValueOrDefault(id) is { Count: > 0 } free)
        {
            if (free.Peek() is { uid: "" } building && building.Exists() && building.id == id)
                return building;
            free.Dequeue();
        }
        if (_buildings.Find(building => building.Exists() && building.id == id) is not { goRoot: { } root }
            || root.Clone(buildingRoot.Exists() ? buildingRoot.Transform : null).GetComponentInChildren<Building>() is not { } made)
            return null;
        made.mainCity = this;
        made.InitBuilding();
        _buildings.Add(made);
        NoteFree(made);
        return made;
    }

    public void SetBuildingSelect(string uid)
    {
        if (GetBuilding(uid) is { } building)
            Choose(building);
    }

    public void SetBuildingSelectAndMove(string uid)
    {
        if (GetBuilding(uid) is not { } building)
            return;
        if (building != SelectBuilding)
            LeaveBuilding();
        SelectBuilding = building;
        SetSelectBuildingMove();
    }

    public void SetSelectBuildingMove()
    {
        if (!SelectBuilding.Exists())
            return;
        SelectBuilding.StartMove();
        SetStatus(BuildStatus.Moving);
    }

    public void SetSelectBuildingOK()
    {
        if (SelectBuilding.Exists() && Status == BuildStatus.Moving && SelectBuilding.OKMove())
            SetStatus(BuildStatus.Idle);
    }

    /// <summary>Brings the camera to the place that the chosen building has for it.</summary>
    public void SetSelectBuildingForce()
    {
        if (!SelectBuilding.Exists() || Status != BuildStatus.Selected)
            return;
        MoveCameraToForceRoot();
        SetStatus(BuildStatus.Forced);
    }

    public void SetSelectBuildingCancel()
    {
        if (SelectBuilding is null || Status == BuildStatus.Idle) // one that is gone must not keep the city busy
            return;
        LeaveBuilding();
        SetStatus(BuildStatus.Idle);
    }

    /// <summary>Hears of each building that nobody has any more.</summary>
    internal void NoteFree(Building building)
    {
        if (building.uid == "")
            _free.GetOrMake(building.id).Enqueue(building);
    }

    private void TakeBuildings(Building[] buildings)
    {
        _free.Clear();
        _buildings = [.. buildings];
        foreach (Building building in _buildings)
        {
            building.mainCity = this;
            NoteFree(building);
        }
    }

    private void Choose(Building building)
    {
        LeaveBuilding();
        SelectBuilding = building;
        building.Select();
        SetStatus(BuildStatus.Selected);
    }

    /// <summary>Puts the chosen building back as it was, so that nothing is left half moved.</summary>
    private void LeaveBuilding()
    {
        if (Status == BuildStatus.Forced)
            RestoreCamera();
        if (!SelectBuilding.Exists())
            return;
        if (SelectBuilding.buildingStatus == BuildingStatus.Move)
            SelectBuilding.CancelMove();
        else if (SelectBuilding.buildingStatus == BuildingStatus.Select)
            SelectBuilding.CancelSelect();
    }

    private void SetStatus(BuildStatus status)
    {
        if (status == BuildStatus.Idle)
            SelectBuilding = null;
        Status = status;
        goGrid.IfExists()?.SetActive(status == BuildStatus.Moving);
        ScriptFunction.Call("SetBuildStatus", (int)status);
    }
}
