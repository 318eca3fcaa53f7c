using System.Diagnostics.CodeAnalysis;
using Client.Cameras.Modes;
using Client.Cameras.Shakes;
using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Cameras;

/// <summary>Moves the engine's camera: it glides to the rig of the active mode and then stays on it.</summary>
/// <remarks>Nobody else says where the picture stands meanwhile; whatever shakes it is added to that.</remarks>
[ForScripts]
public sealed class MainCamera
{
    /// <summary>Differences of the lens below this aren't seen.</summary>
    private const float LensTolerance = 0.01f;

    private static readonly PerWorld<MainCamera?> Current = new();

    private readonly CameraCtrlBased[] _modes;

    private CameraCtrlBased? _active;
    private Transform? _cameraTransform;

    /// <summary>Grows while the camera follows, so that a change of mode starts gently and ends exactly.</summary>
    private float _blend = 1f;

    /// <summary>Where the picture stands without shaking; none: wherever somebody else has left the camera.</summary>
    private (Vector3 Position, Quaternion Rotation)? _view;

    /// <summary>Where the active rig was in the last frame; none after a change of mode.</summary>
    private (Vector3 Position, Quaternion Rotation)? _rig;

    /// <summary>How far the rig went in the last frame.</summary>
    private Vector3 _move;

    public MainCamera(CameraMode mode)
    {
        _modes = [camMain, camThirdView, camBoss, camRoleAction, aimTargetCam, bindTargetCamera];
        camMode = mode;
    }

    /// <summary>The one that the player looks through, made at its first use in a world.</summary>
    public static MainCamera Instance
    {
        get
        {
            ref MainCamera? main = ref Current.Value;
            return main = main is not null && main.camMain.transform.Exists() ? main : new(CameraMode.Follow);
        }
    }

    public MainCameraController camMain { get; } = new();

    public MainCameraThirdView camThirdView { get; } = new();

    public BossCameraController camBoss { get; } = new();

    public RoleActionCamera camRoleAction { get; } = new();

    public AimTargetCam aimTargetCam { get; } = new();

    public BindTargetCamera bindTargetCamera { get; } = new();

    public bool enabled { get; set; } = true;

    /// <summary>How fast the camera follows; 1 is normal, 0 stands still.</summary>
    public float speed { get; set; } = 1f;

    /// <summary>The camera that is moved. Scripts set it once the scene has one.</summary>
    public Camera? camera
    {
        get;
        set
        {
            if (value != field)
                LetGo();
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

    private bool IsAway => camera.Exists() && CameraMgr.Of(camera) is { IsAway: true };

    /// <summary>Which view is shown; a number without one keeps the last.</summary>
    public CameraMode camMode
    {
        get;
        set
        {
            _blend = 1f;
            if (value == field)
                return;
            field = value;
            if (value >= 0 && (int)value < _modes.Length)
                _active = _modes[(int)value];
            _rig = null;
            _active?.ForcePosition();
        }
    } = CameraMode.None;

    /// <summary>Puts the camera on the rig at once; its lens still glides.</summary>
    public void ForcePosition()
    {
        if (_active is null || !_cameraTransform.Exists())
            return;
        _active.ForcePosition();
        _view = _rig = (_active.transform.Position, _active.transform.Rotation);
        _move = Vector3.Zero;
        if (!IsAway)
            Show(_active.transform.Position, _active.transform.Rotation);
    }

    /// <summary>Moves the camera, once in each late frame.</summary>
    public void Tick(float seconds)
    {
        if (!Drives(camera) || !_cameraTransform.Exists() || IsAway)
        {
            LetGo();
            return;
        }
        bool isShaken = cameraShaker.Exists() && cameraShaker.Enabled, isPushed = cameraPush.Exists() && cameraPush.Enabled;
        camShakeOffset = cameraShaker.Exists() && (isShaken || isPushed) ? cameraShaker.Transform.Position : Vector3.Zero;
        _active!.OnLateTick(seconds, camShakeOffset);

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

    /// <summary>Somebody else has the camera: the picture starts from wherever it is left.</summary>
    private void LetGo() => (_view, _rig, _move) = (null, null, Vector3.Zero);

    /// <summary>Brings the camera nearer to the rig, by a fraction of what lies between them.</summary>
    /// <remarks>The camera goes along with the rig meanwhile: otherwise the view of a running player would stop dead and then catch up.</remarks>
    private void Glide(Vector3 rigPosition, Quaternion rigRotation, float fraction)
    {
        (Vector3 position, Quaternion rotation) = _view ?? (_cameraTransform!.Position, _cameraTransform.Rotation);
        float share = Scalar.Clamp01(speed);
        if (_rig is { } rig)
        {
            _move = rigPosition - rig.Position;
            rotation = Rotations.Slerp(Quaternion.Identity, rigRotation * Quaternion.Inverse(rig.Rotation), share) * rotation;
        }
        _rig = (rigPosition, rigRotation);
        position = VectorMath.Lerp(position + _move * share, rigPosition, fraction);
        rotation = Rotations.Slerp(rotation, rigRotation, fraction);
        _view = (position, rotation);
        Show(position, rotation);
    }

    private void Show(Vector3 position, Quaternion rotation)
    {
        (_cameraTransform!.Position, _cameraTransform.Rotation) = (position, rotation);
        if (_cameraTransform.GameObject.GetComponent<CameraBrain>() is { Enabled: true } brain)
            brain.Place();
        CameraMgr? manager = CameraMgr.Of(camera!);
        manager?.Adjust(_cameraTransform);
        Tremble(_cameraTransform, manager);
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
        float next = Scalar.LerpClamped(current, target, Clock.FrameTime * 3f);
        return MathF.Abs(next - target) < LensTolerance ? target : next;
    }
}
