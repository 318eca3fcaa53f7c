using Client.Worlds.Ground;
using Engine.Rendering.Views;

namespace Client.Drama.Paths;

/// <summary>Carries the camera or an object along a path.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class WEventMove : WEvent
{
    /// <summary>The speed before the path has said one.</summary>
    private const float FirstSpeed = 0.01f;

    /// <summary>Keeps to the ground.</summary>
    public bool isRaycastHit;

    public Transform? mPath;

    public WMoveDriverType mDriverType;

    /// <summary>What is moved, unless it is the camera.</summary>
    [ForScripts]
    public Transform? mDriver;

    public WMoveDirType mDirType;

    /// <summary>What it looks at, if it looks at anything.</summary>
    [ForScripts]
    public Transform? mTarget;

    /// <summary>How far it is, from 0 to 100.</summary>
    public float mPercent;

    private float _speed; // below 0 on the way back
    private bool _isFirstFrame = true;

    public override string GetEventType() => "Move";

    /// <summary>Starts anew while it runs.</summary>
    /// <param name="forward">From the start of the path; else from its end, backwards.</param>
    public void BeginMove(bool forward)
    {
        _isFirstFrame = true;
        mPercent = forward ? 0f : 100f;
        _speed = forward ? FirstSpeed : -FirstSpeed;
        UpdateSpeed();
    }

    /// <remarks>Whoever makes the path sees its points.</remarks>
    public override void OnDrawGizmos() { }

    protected override void OnBegin()
    {
        base.OnBegin();
        BeginMove(forward: true);
    }

    protected override void OnUpdate()
    {
        if (!Owner.Exists() || Owner.isFinished)
            return;
        if (FindPath() is not { HasCurve: true } path)
        {
            Log.Error($"{Name} has no path with two points or more");
            Finish(); // else the drama would wait for it for ever
            return;
        }
        if (mDriverType != WMoveDriverType.MainCameraDriver && mDriver is not null && !mDriver.Exists())
        {
            Finish(); // nobody arrives any more
            return;
        }
        if (!_isFirstFrame)
            mPercent += _speed * 100f * Clock.FrameTime;
        _isFirstFrame = false;
        if (Place(path, Scalar.Clamp01(mPercent / 100f)) && !UpdateSpeed())
            Finish();
    }

    private bool Place(WPath path, float fraction)
    {
        Camera? camera = mDriverType == WMoveDriverType.MainCameraDriver ? Camera.Main : null;
        Transform? driver = mDriverType == WMoveDriverType.MainCameraDriver ? camera?.Transform : mDriver;
        if (!driver.Exists())
            return false;
        driver.Position = path.PositionAt(fraction);
        if (mDirType == WMoveDirType.LookAhead)
            driver.LookAt(path.PositionAt(fraction + 0.05f));
        else if (mDirType == WMoveDirType.PathFrame)
            driver.Rotation = Rotations.Look(path.ForwardAt(fraction), path.UpAt(fraction));
        else if (mTarget.Exists())
            driver.LookAt(mTarget.Position);
        camera?.FieldOfView = path.FovAt(fraction);
        if (isRaycastHit && GroundProbe.FindGround(driver.Position, out float height))
            driver.Position = driver.Position with { Y = height };
        return true;
    }

    /// <returns>Whether there is something left of the way.</returns>
    private bool UpdateSpeed()
    {
        if (!mPath.Exists())
        {
            Log.Error("path is null:" + Name);
            return false;
        }
        bool isForward = _speed > 0f;
        if (isForward ? mPercent >= 100f : mPercent <= 0f)
        {
            _speed = 0f;
            return false;
        }
        if (FindPath() is { HasCurve: true } path)
            _speed = isForward ? path.SpeedAt(mPercent / 100f) : -path.SpeedAt(mPercent / 100f);
        return true;
    }

    private WPath? FindPath() => mPath.Exists() ? mPath.GetComponent<WPath>() : null;
}
