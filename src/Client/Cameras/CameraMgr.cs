using Client.Cameras.Previews;
using Client.Cameras.Shakes;
using Client.Core;
using Engine.Animation;
using Engine.Rendering.Views;

namespace Client.Cameras;

/// <summary>What skills do to the picture: they take the camera elsewhere, shake it, push it and change its colours.</summary>
/// <remarks>
/// It sits beside the camera that the player looks through. The camera's parent, the rig, carries the shaking. While
/// <see cref="MainCamera"/> moves the camera, the shaking comes on top of where that puts it.
/// </remarks>
[LateOrder(1)] // once the camera is in place
public sealed partial class CameraMgr : ScriptComponent
{
    private Camera? _camera;
    private Camera? _playerCamera;
    private Transform? _rig;
    private VXCameraPush? _push;
    private VXCameraQuake? _quake;
    private ClipPlayer? _animation;
    private Transform? _host; // whom the camera goes along with; none: it is at home
    private Vector3 _rigPosition;
    private Quaternion _rigRotation = Quaternion.Identity;
    private (float FieldOfView, float NearPlane, float FarPlane)? _ownLens; // while it has another one
    private float _shakeTime;
    private float _shakeAmount;
    private float _shakeDecrease;
    private Vector3 _shakeOrigin;
    private Vector3 _shakenPosition; // where the shaking has put the camera last
    private Vector3 _shake;

    /// <summary>Made at its first use, on the main camera; none while there is no camera.</summary>
    public static CameraMgr? Instance
    {
        get
        {
            if (Singleton<CameraMgr>.Current is { } manager)
                return manager;
            if (FindCamera() is not { } camera)
                return null;
            manager = Singleton<CameraMgr>.Current = camera.GameObject.AddComponent<CameraMgr>();
            manager.Init();
            return manager;
        }
    }

    /// <summary>Whether the camera goes along with somebody else's object for now.</summary>
    internal bool IsAway => _host is not null;

    private bool IsDriven => MainCamera.Instance.Drives(_camera);

    private bool IsRigMoving => _push is { Enabled: true } || _quake is { Enabled: true } || _animation is { IsPlaying: true };

    /// <summary>Takes the camera as it stands now for how it shall stand without effects.</summary>
    public void Init()
    {
        _camera = FindCamera();
        if (_camera is null)
            return;
        _rig = _camera.Transform.Parent ?? PutOnRig(_camera.Transform);
        GameObject rig = _rig.GameObject;
        _push = rig.GetOrAddComponent<VXCameraPush>();
        _quake = rig.GetOrAddComponent<VXCameraQuake>();
        _playerCamera = GameObject.Find("playercamera")?.GetComponent<Camera>();
        _animation = rig.GetOrAddComponent<ClipPlayer>();
        NoteRig();
    }

    public Camera? GetCamera() => _camera;

    /// <summary>Puts the camera exactly where another object is, and lets it go along.</summary>
    /// <remarks>It stays a child of its rig, so that it isn't destroyed with that object; it comes home then.</remarks>
    public void ChangeCameraParent(Transform parent)
    {
        _host = parent;
        GoAlong();
    }

    /// <summary>Puts the rig where another object is.</summary>
    public void ChangeCameraParentTransform(Transform source)
    {
        if (!_rig.Exists())
            return;
        (_rig.Position, _rig.Rotation) = (source.Position, source.Rotation);
        NoteRig();
    }

    /// <summary>Sets the field of view in degrees, and from where to where the camera sees, until <see cref="ResetCameraParent"/>.</summary>
    public void ChangeCameraParentFOV_NF(float fov, float near, float far)
    {
        if (!_camera.Exists())
            return;
        _ownLens ??= (_camera.FieldOfView, _camera.NearPlane, _camera.FarPlane);
        (_camera.FieldOfView, _camera.NearPlane, _camera.FarPlane) = (fov, near, far);
    }

    /// <summary>Brings the camera back to its rig, with its own lens. The player's own view glides back.</summary>
    public void ResetCameraParent()
    {
        _host = null;
        if (!_camera.Exists())
            return;
        (float, float, float)? ownLens = _ownLens;
        _ownLens = null;
        if (IsDriven)
        {
            MainCamera.Instance.GlideBack();
            return;
        }
        (_camera.Transform.LocalPosition, _camera.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        if (ownLens is { } lens)
            (_camera.FieldOfView, _camera.NearPlane, _camera.FarPlane) = lens;
    }

    /// <summary>Brings the camera back from an object, unless it has gone to another one meanwhile.</summary>
    internal void LeaveCameraParent(Transform parent)
    {
        if (_host == parent)
            ResetCameraParent();
    }

    /// <summary>Lets the camera see what another one sees.</summary>
    public void SetCameraByCamera(Camera source)
    {
        ChangeCameraParentTransform(source.Transform);
        ChangeCameraParentFOV_NF(source.FieldOfView, source.NearPlane, source.FarPlane);
        _ownLens = null;
    }

    /// <summary>Places the object that carries the rig like another one within its parent.</summary>
    public void ResetParentPos(Transform source)
    {
        if (FindCarrier() is { } carrier)
            (carrier.LocalPosition, carrier.LocalRotation) = (source.LocalPosition, source.LocalRotation);
    }

    /// <summary>Lets the keys and the mouse fly the camera, in scenes that have that.</summary>
    public void SetCameraControllerEnabled(bool enabled) => FindCarrier()?.GetComponent<CameraController>()?.Enabled = enabled;

    public void PlayCameraAnimation(AnimationClip clip)
    {
        if (!_animation.Exists())
            return;
        _animation.AddClip(clip, clip.Name);
        _animation.Play(clip.Name);
    }

    /// <summary>Shakes the camera up, down and to the sides.</summary>
    /// <param name="time">Seconds.</param>
    /// <param name="decrease">What <paramref name="amount"/> loses in each frame.</param>
    /// <param name="amount">How far it goes.</param>
    public void PlayCameraShake(float time, float decrease, float amount)
    {
        if (!_camera.Exists())
            return;
        if (_shakeTime > 0f)
            ShakeBy(Vector3.Zero); // the new one begins where the old one did
        (_shakeTime, _shakeDecrease, _shakeAmount) = (time, decrease, amount);
    }

    /// <inheritdoc cref="VXCameraQuake.Play"/>
    public void PlayCameraQuake(float duration, float decay, float strength, float weightX, float weightY, float weightZ)
        => _quake.IfExists()?.Play(0f, duration, decay, strength, weightX, weightY, weightZ);

    /// <inheritdoc cref="VXCameraPush.PlayCameraPush"/>
    public void PlayCameraPush(
        float holdTime, float pushInTime, float returnTime, float pushInExponent, float returnExponent, float distance, float lift)
    {
        if (!_push.Exists())
            return;
        if (!_push.Enabled)
            _push.RestHere(); // acts and stages move the rig
        _push.PlayCameraPush(holdTime, pushInTime, returnTime, pushInExponent, returnExponent, distance, lift);
    }

    /// <summary>Puts the camera back into the middle of its rig.</summary>
    public void Reset()
    {
        if (_camera.Exists() && !IsDriven)
            _camera.Transform.LocalPosition = Vector3.Zero;
    }

    public override void OnFrame()
    {
        if (_shakeTime <= 0f || Clock.FrameTime <= 0f || !_camera.Exists())
            return;
        Vector3 point = GameRandom.InsideUnitSphere();
        _shakeTime -= Clock.FrameTime;
        ShakeBy(_shakeTime > 0f ? new Vector3(point.X, point.Y, 0f) * _shakeAmount : Vector3.Zero);
        _shakeAmount = MathF.Max(0f, _shakeAmount - _shakeDecrease);
    }

    public override void OnLateFrame()
    {
        if (IsAway)
            GoAlong();
        if (_playerCamera.Exists() && _camera.Exists())
            ShowRest(_camera, _playerCamera);
    }

    /// <summary>The manager of a camera; none while nobody has asked for one.</summary>
    internal static CameraMgr? Of(Camera camera) => Singleton<CameraMgr>.Current is { } manager && manager._camera == camera ? manager : null;

    private static Camera? FindCamera() => MainCamera.Instance.camera is { } camera && camera.Exists() ? camera : Camera.Main;

    private static Transform PutOnRig(Transform camera)
    {
        Transform rig = new GameObject("Camera Rig").Transform;
        (rig.Position, rig.Rotation) = (camera.Position, camera.Rotation);
        camera.SetParent(rig);
        return rig;
    }

    /// <summary>Lets a second camera draw, over the picture, what the main camera leaves out.</summary>
    private static void ShowRest(Camera camera, Camera playerCamera)
    {
        playerCamera.CopyFrom(camera);
        playerCamera.CullingMask = ~camera.CullingMask;
        playerCamera.Clear = CameraClear.Nothing;
        playerCamera.AllowsHdr = playerCamera.AllowsAntiAliasing = false;
        playerCamera.Depth = camera.Depth + 1f;
    }

    private void GoAlong()
    {
        if (!_camera.Exists())
            return;
        if (!_host.Exists())
        {
            ResetCameraParent();
            return;
        }
        (_camera.Transform.Position, _camera.Transform.Rotation) = (_host.Position, _host.Rotation);
        Shake(_camera.Transform);
    }

    private void ShakeBy(Vector3 offset)
    {
        _shake = offset;
        if (IsDriven || IsAway)
            return;
        Transform view = _camera!.Transform;
        if (view.LocalPosition != _shakenPosition) // somebody has moved it meanwhile
            _shakeOrigin = view.LocalPosition;
        view.LocalPosition = _shakenPosition = _shakeOrigin + offset;
    }

    private void Shake(Transform view)
    {
        Vector3 offset = _shake;
        Quaternion turn = Quaternion.Identity;
        if (_rig.Exists() && IsRigMoving)
        {
            Quaternion back = Quaternion.Inverse(_rigRotation);
            offset += back.Rotate(_rig.LocalPosition - _rigPosition);
            turn = back * _rig.LocalRotation;
        }
        view.Translate(offset);
        view.Rotation *= turn;
    }

    private Transform? FindCarrier() => _camera.Exists() ? _camera.Transform.Parent?.Parent : null;

    private void NoteRig()
    {
        if (_rig.Exists())
            (_rigPosition, _rigRotation) = (_rig.LocalPosition, _rig.LocalRotation);
    }
}
