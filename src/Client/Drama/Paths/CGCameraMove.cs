using Client.Lua;

namespace Client.Drama.Paths;

/// <summary>Lets scripts fly the camera along the paths of a template.</summary>
[ForScripts]
public sealed class CGCameraMove : ScriptComponent
{
    private GameObject? _root;
    private WEventMove? _move;
    private LuaFunctionRef? _onArrive;
    private string _pathName = "";

    /// <remarks>A move needs a drama to run.</remarks>
    public override void OnCreate() => GameObject.GetOrAddComponent<WDrama>();

    /// <summary>Sets below what the paths lie, and ends a flight without a word.</summary>
    public void SetSceneObject(GameObject? root)
    {
        this.Hold(ref _onArrive, null);
        _move?.Finish();
        _move = null;
        _pathName = "";
        _root = root;
    }

    /// <summary>Flies from the start of a path to its end.</summary>
    /// <param name="name">Names of objects with slashes between them.</param>
    /// <param name="arrived">Gets the name at the end of the flight.</param>
    public void MoveOnPath(string name, LuaFunctionRef? arrived = null)
    {
        if (!_root.Exists() || LuaHelper.FindChild(_root, name)?.GetComponent<WPath>() is not { } path)
        {
            Log.Error("failed to find path name in CameraMove prefab:" + name);
            arrived?.Release();
            return;
        }
        this.Hold(ref _onArrive, arrived);
        _pathName = name;
        path.InitPathPoints();
        if (!_move.Exists())
        {
            _move = GameObject.AddComponent<WEventMove>();
            _move.mDirType = WMoveDirType.PathFrame;
        }
        _move.mPath = path.Transform;
        _move.Reset();
    }

    public override void OnFrame()
    {
        if (_move.Exists() && _move.IsFinish())
            this.CallHeldOnce(ref _onArrive, _pathName);
    }
}
