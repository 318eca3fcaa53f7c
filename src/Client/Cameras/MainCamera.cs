using System.Diagnostics.CodeAnalysis;
using Client.Cameras.Modes;
using Client.Cameras.Shakes;
using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Cameras;

/// <summary>Moves the engine's camera: it glides to the rig of the active mode and then stays on it.</summary>
public sealed class MainCamera
{
    /// <summary>Differences of the lens below this aren't seen.</summary>
    private const float LensTolerance = 0.01f;

    private static MainCamera? _instance;

    private readonly CameraCtrlBased[] _modes;

    private CameraCtrlBased? _active;
    private Transform? _cameraTransform;
    private int _camMode = -1;

    /// <summary>Grows while the camera follows, so that a change of mode starts gently and ends exactly.</summary>
    private float _blend = 1f;

    private int _lastFrame;

    /// <summary>Where the active rig was in the last frame; none after a change of mode.</summary>
    private (Vector3 Position, Quaternion Rotation)? _rig;

    /// <summary>How far the rig went in the last frame.</summary>
    private Vector3 _move;

    /// <summary>Where the camera stands without the shaking of <see cref="CameraMgr"/>.</summary>
    private (Vector3 Position, Quaternion Rotation) _calm;

    /// <summary>Where it was left on its rig; anywhere else, somebody has moved it.</summary>
    private (Vector3 Position, Quaternion Rotation) _left;

    public MainCamera(int mode)
    {
        camMain = new();
        camThirdView = new();
        camBoss = new();
        camRoleAction = new();
        aimTargetCam = new();
        bindTargetCamera = new();
        _modes = [camMain, camThirdView, camBoss, camRoleAction, aimTargetCam, bindTargetCamera];
        camMode = mode;
    }

    /// <summary>The one that the player looks through, made at its first use in a world.</summary>
    public static MainCamera Instance => _instance is { } main && main.camMain.transform.Exists() ? main : _instance = new(mode: 0);

    /// <summary>Mode 0, the usual view.</summary>
    public MainCameraController camMain { get; }

    /// <summary>Mode 1, from above.</summary>
    public MainCameraThirdView camThirdView { get; }

    /// <summary>Mode 2.</summary>
    public BossCameraController camBoss { get; }

    /// <summary>Mode 3.</summary>
    public RoleActionCamera camRoleAction { get; }

    /// <summary>Mode 4.</summary>
    public AimTargetCam aimTargetCam { get; }

    /// <summary>Mode 5.</summary>
    public BindTargetCamera bindTargetCamera { get; }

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

    /// <summary>Shakes the view while it is on: by the place of its object, which rests in the middle of the world.</summary>
    public VXCameraShake? cameraShaker { get; set; }

    /// <summary>Pushes the view while it is on. It belongs on the object of <see cref="cameraShaker"/>.</summary>
    public VXCameraPush? cameraPush { get; set; }

    /// <summary>Lets the view tremble while it is on, on the camera itself or on an object of its own.</summary>
    public VXCameraQuake? cameraQuake { get; set; }

    /// <summary>How far the view is shaken in this frame, as the camera sees it.</summary>
    public Vector3 camShakeOffset { get; private set; }

    /// <summary>Which view is shown; a number without one keeps the last.</summary>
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
            _rig = null;
            _active?.ForcePosition();
        }
    }

    /// <summary>Puts the camera on the rig at once; its lens still glides.</summary>
    public void ForcePosition()
    {
        if (_active is null || !_cameraTransform.Exists())
            return;
        _active.ForcePosition();
        Show(_active.transform.Position, _active.transform.Rotation);
    }

    /// <summary>Moves the camera, once in each late frame.</summary>
    public void Tick(float seconds)
    {
        if (!Drives(camera) || !_cameraTransform.Exists() || CameraMgr.Of(camera) is { IsAway: true })
            return;
        bool isShaken = cameraShaker.Exists() && cameraShaker.Enabled, isPushed = cameraPush.Exists() && cameraPush.Enabled;
        camShakeOffset = cameraShaker.Exists() && (isShaken || isPushed) ? cameraShaker.Transform.Position : Vector3.Zero;
        _active!.OnLateTick(seconds, camShakeOffset);

        if (Clock.FrameCount - _lastFrame > 1) // the camera was somebody else's for a while
            (_rig, _move) = (null, Vector3.Zero);
        _lastFrame = Clock.FrameCount;
        _blend += seconds * 10f;
        camera.FieldOfView = FollowLens(camera.FieldOfView, _active.fov);
        camera.NearPlane = FollowLens(camera.NearPlane, _active.nearClip);
        camera.FarPlane = FollowLens(camera.FarPlane, _active.farClip);
        Glide(_active.transform.Position, _active.transform.Rotation, _blend * seconds * speed);
    }

    /// <summary>Whether it is this that moves a camera.</summary>
    internal bool Drives([NotNullWhen(true)] Camera? candidate) => enabled && _active is not null && candidate.Exists() && candidate == camera;

    /// <summary>Lets the camera come to the rig as after a change of mode, wherever it is.</summary>
    internal void GlideBack() => (_blend, _rig) = (1f, null);

    /// <summary>Starts from another place, and comes back from there.</summary>
    internal void GlideFrom(Vector3 position, Quaternion rotation)
    {
        GlideBack();
        if (_cameraTransform.Exists())
            (_cameraTransform.Position, _cameraTransform.Rotation) = (position, rotation);
    }

    /// <summary>Brings the camera nearer to the rig, by a fraction of what lies between them.</summary>
    /// <remarks>The camera goes along with the rig meanwhile: otherwise the view of a running player would stop dead and then catch up.</remarks>
    private void Glide(Vector3 rigPosition, Quaternion rigRotation, float fraction)
    {
        bool isTrembling = cameraQuake is { Enabled: true } && cameraQuake.camTransform == _cameraTransform;
        (Vector3 position, Quaternion rotation) = isTrembling || (_cameraTransform!.LocalPosition, _cameraTransform.LocalRotation) == _left
            ? _calm
            : (_cameraTransform.Position, _cameraTransform.Rotation);
        float share = Scalar.Clamp01(speed);
        if (_rig is { } rig)
        {
            _move = rigPosition - rig.Position;
            rotation = Rotations.Slerp(Quaternion.Identity, rigRotation * Quaternion.Inverse(rig.Rotation), share) * rotation;
        }
        _rig = (rigPosition, rigRotation);
        position += _move * share;
        Show(VectorMath.Lerp(position, rigPosition, fraction), Rotations.Slerp(rotation, rigRotation, fraction));
    }

    private void Show(Vector3 position, Quaternion rotation)
    {
        _calm = (position, rotation);
        _cameraTransform!.Position = position;
        _cameraTransform.Rotation = rotation;
        if (_cameraTransform.GameObject.GetComponent<CameraBrain>() is { Enabled: true } brain)
            brain.Place();
        CameraMgr? manager = CameraMgr.Of(camera!);
        manager?.Shake(_cameraTransform);
        Tremble(_cameraTransform, manager);
        _left = (_cameraTransform.LocalPosition, _cameraTransform.LocalRotation);
    }

    private void Tremble(Transform view, CameraMgr? manager)
    {
        if (cameraQuake is not { Enabled: true } quake || !quake.Exists())
            return;
        if (quake.camTransform == view)
            quake.TurnFrom(view.LocalRotation);
        else if (manager is null || quake.camTransform != view.Parent) // the manager looks after the rig
            view.Rotation *= quake.Turn;
    }

    private static float FollowLens(float current, float target)
    {
        if (MathF.Abs(current - target) < LensTolerance)
            return current;
        float next = Scalar.Lerp(current, target, Clock.FrameTime * 3f);
        return MathF.Abs(next - target) < LensTolerance ? target : next;
    }
}
