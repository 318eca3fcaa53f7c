using Client.Cameras.Modes;
using Engine.Rendering.Views;

namespace Client.Cameras;

/// <summary>Moves the engine's camera: it glides to the rig of the active mode and then stays on it.</summary>
public sealed class MainCamera
{
    /// <summary>Differences of the lens below this aren't seen.</summary>
    private const float LensTolerance = 0.01f;

    private static MainCamera? _instance;

    private readonly CameraCtrlBased?[] _modes;

    private CameraCtrlBased? _active;
    private Transform? _cameraTransform;
    private int _camMode = -1;

    /// <summary>Grows while the camera follows, so that a change of mode starts gently and ends exactly.</summary>
    private float _blend = 1f;

    public MainCamera(int mode)
    {
        camMain = new MainCameraController();
        _modes = [camMain];
        camMode = mode;
    }

    /// <summary>The one that the player looks through, made at its first use.</summary>
    public static MainCamera Instance => _instance ??= new(mode: 0);

    public MainCameraController camMain { get; }

    public bool enabled { get; set; } = true;

    /// <summary>How fast the camera follows; 1 is normal, 0 stands still.</summary>
    public float speed { get; set; } = 1f;

    /// <summary>The camera that is moved. Scripts set it once the scene has one.</summary>
    public Camera? camera
    {
        get;
        set
        {
            field = value;
            if (value.Exists())
                _cameraTransform = value.Transform;
        }
    }

    public int camMode
    {
        get => _camMode;
        set
        {
            _blend = 1f;
            if (value == _camMode)
                return;
            _camMode = value;
            if (value >= 0 && value < _modes.Length)
                _active = _modes[value];
            _active?.ForcePosition();
        }
    }

    /// <summary>Puts the camera on the rig at once; its lens still glides.</summary>
    public void ForcePosition()
    {
        if (_active is null || !_cameraTransform.Exists())
            return;
        _active.ForcePosition();
        _cameraTransform.Position = _active.transform.Position;
        _cameraTransform.Rotation = _active.transform.Rotation;
    }

    /// <summary>Moves the camera, once in each late frame.</summary>
    public void Tick(float seconds)
    {
        if (!enabled || _active is null || !camera.Exists() || !_cameraTransform.Exists())
            return;
        _active.OnLateTick(seconds, Vector3.Zero);

        _blend += seconds * 10f;
        float fraction = _blend * seconds * speed;
        _cameraTransform.Position = VectorMath.Lerp(_cameraTransform.Position, _active.transform.Position, fraction);
        _cameraTransform.Rotation = Rotations.Slerp(_cameraTransform.Rotation, _active.transform.Rotation, fraction);
        camera.FieldOfView = FollowLens(camera.FieldOfView, _active.fov);
        camera.NearPlane = FollowLens(camera.NearPlane, _active.nearClip);
        camera.FarPlane = FollowLens(camera.FarPlane, _active.farClip);
    }

    private static float FollowLens(float current, float target)
    {
        if (MathF.Abs(current - target) < LensTolerance)
            return current;
        float next = Scalar.Lerp(current, target, Clock.FrameTime * 3f);
        return MathF.Abs(next - target) < LensTolerance ? target : next;
    }
}
