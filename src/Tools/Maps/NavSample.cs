using Client.Core;
using Client.Worlds.Ground;
using Engine;
using Engine.Collisions;
using Engine.Input;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;
using NPOI.SS.UserModel;

namespace Tools.Maps;

/// <summary>Shows the walkable ground, and lets developers put boxes on it and look for points to walk to.</summary>
/// <remarks>G and H ask what the pointer is on; H also takes an obstacle away.</remarks>
public sealed class NavSample : NavView
{
    private const float PickLength = 1000f;
    private const float High = 10000f;

    /// <summary>The tag of ground that obstacles may stand on.</summary>
    private const string GroundTag = "NotDynLoad";

    private readonly Dictionary<string, ObstacleBox> _obstacles = [];
    private GameObject? _colliderParent;
    private bool _isFreeViewOn;
    private int _obstacleCounter;

    /// <summary>Has a child named "Camera" that flies about freely.</summary>
    public GameObject? freeViewRoot;

    /// <summary>Printed with whatever the pointer is on.</summary>
    public string Mesh_Render_Name = "";

    public bool showObstacles { get; private set; }

    /// <summary>Around the ground as it is drawn.</summary>
    public Bounds _Bounds { get; private set; }

    /// <summary>Points of the scene above or on the ground, to walk to.</summary>
    public List<Vector3> roadPoints { get; } = [];

    public override void OnStart()
    {
        if (!debugMaterial.Exists())
            debugMaterial = new(Shader.Find("Particles/AlphaBlended")!);
        base.OnStart();
        _colliderParent = new("all_Collider_Parent") { Layer = GameLayers.Terrain };
    }

    public override void OnFrame()
    {
        base.OnFrame();
        if (UserInput.WentDown(KeyCode.G) || UserInput.WentDown(KeyCode.H))
            Pick();
        FitResizedObstacles();
    }

    public override void ShowRecastNavmesh(DebugMeshBuilder builder)
    {
        base.ShowRecastNavmesh(builder);
        builder.UpdateBounds();
        _Bounds = new(builder.boundsCenter, builder.triangles.Count == 0 ? Vector3.Zero : builder.boundsMax - builder.boundsMin);
    }

    /// <summary>Looks for points to walk to all over the ground.</summary>
    public void BuildPathMap()
    {
        roadPoints.Clear();
        if (!(MapAcc > 0f) || meshBuilder.mesh?.Bounds is not { } bounds)
            return;
        for (float x = bounds.Min.X; x < bounds.Max.X; x += MapAcc)
        {
            for (float z = bounds.Min.Z; z < bounds.Max.Z; z += MapAcc)
            {
                if (Physics.RayCast(new(x, High, z), -Axis.Up, out RayHit hit, 2f * High))
                    roadPoints.Add(hit.Point);
            }
        }
    }

    /// <summary>Gets the points ready for a <see cref="RobotMove"/>, and takes the view away.</summary>
    public void StartRobot()
    {
        BuildPathMap();
        meshBuilder.Clear();
    }

    public bool LoadBin(string path) => NavNative.MapLoadBin(path);

    public bool LoadOB(string path) => NavNative.MapLoadObstacles(path);

    public void SaveObstacles(string path) => NavNative.SaveObstaclesAll(path);

    public bool AddBoxoBstacle(Vector3 center, Vector3 size)
    {
        NavNative.AddBoxObstacle(center - size / 2f, center + size / 2f);
        return true;
    }

    public bool RemoveBoxoBstacle(Vector3 a, Vector3 b)
    {
        NavNative.RemoveBoxObstacle(a, b);
        return true;
    }

    public void ClearAllTempObstacles()
    {
        NavNative.ClearAllTempObstacles();
        foreach (ObstacleBox box in _obstacles.Values)
            box.obstacleObject.Destroy();
        _obstacles.Clear();
        _obstacleCounter = 0;
    }

    /// <summary>Shows or hides the obstacles' objects.</summary>
    public void SetShow(bool show)
    {
        showObstacles = show;
        foreach (ObstacleBox box in _obstacles.Values)
            box.obstacleObject.GetComponent<MeshRenderer>()?.Enabled = show;
    }

    public void OpenFreeView(bool on)
    {
        if (!freeViewRoot.Exists())
            return;
        freeViewRoot.SetActive(on);
        _isFreeViewOn = on;
    }

    /// <summary>The obstacles by name; a host adds those that it makes.</summary>
    public Dictionary<string, ObstacleBox> GetColliders() => _obstacles;

    public ObstacleBox? GetCollider(string name) => _obstacles.GetValueOrDefault(name);

    /// <summary>Leaves a sheet of a workbook its first row only.</summary>
    public static void ClearSheet(ISheet sheet)
    {
        for (int row = sheet.LastRowNum; row > 0; row--)
        {
            if (sheet.GetRow(row) is { } found)
                sheet.RemoveRow(found);
        }
        Log.Info("移除成功");
    }

    private void Pick()
    {
        Camera? camera = _isFreeViewOn && freeViewRoot.Exists() ? CommonUtil.FindChild<Camera>(freeViewRoot, "Camera") : Camera.Main;
        if (camera is null
            || !Physics.RayCast(camera.ScreenPointToRay(new(UserInput.MousePosition, 0f)), out RayHit hit, PickLength, Layers.MaskOf(GameLayers.Terrain)))
            return;
        GameObject found = hit.GameObject!;
        Log.Info($"阻挡门 碰撞物信息 {found.Name}  {found.Tag} {found.Layer} {Mesh_Render_Name}");
        if (_obstacles.Count == 0 && _colliderParent.Exists() && _colliderParent.Transform.ChildCount > 0)
        {
            Log.Info("阻挡门 删除滞留 ");
            foreach (Transform child in _colliderParent.Transform.Children)
                child.GameObject.Destroy();
        }
        if (UserInput.WentDown(KeyCode.H))
            Remove(found.Name);
        else if (!found.CompareTag(GroundTag))
            Log.Warning($"请将鼠标点击到行走片上，当前点击物体名称：{found.Name}");
        else
        {
            Log.Info($"{hit.Point}");
            if (_obstacles.ContainsKey($"{_obstacleCounter}"))
            {
                Log.Info("阻挡门 字典中已存在该键 ");
                _obstacleCounter++;
            }
        }
    }

    private void Remove(string name)
    {
        if (!_obstacles.Remove(name, out ObstacleBox? box))
            return;
        RemoveBoxoBstacle(box.firstVector, box.center);
        _obstacleCounter--;
        box.obstacleObject.Destroy();
    }

    /// <summary>Gives obstacles the size to which their objects were pulled.</summary>
    private void FitResizedObstacles()
    {
        foreach (ObstacleBox box in _obstacles.Values)
        {
            Transform transform = box.obstacleObject.Transform;
            if (!transform.HasChanged)
                continue;
            Vector3 size = transform.LocalScale;
            if (size.X >= 0f && size.Y >= 0f && size.Z >= 0f)
            {
                RemoveBoxoBstacle(box.firstVector, box.center);
                AddBoxoBstacle(box.center, size);
            }
            transform.HasChanged = false;
        }
    }

    public sealed class ObstacleBox(Vector3 firstVector, Vector3 center, GameObject obstacleObject)
    {
        public Vector3 firstVector = firstVector, center = center;
        public GameObject obstacleObject = obstacleObject;
    }
}
