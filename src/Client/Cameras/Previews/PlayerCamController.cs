using Client.Cameras.Modes;

namespace Client.Cameras.Previews;

/// <summary>Follows somebody like the game's own camera does, in scenes that developers look at.</summary>
public sealed class PlayerCamController : ScriptComponent
{
    public Transform? _target;

    /// <inheritdoc cref="MainCameraController.minPitch"/>
    public float _minPitch = -10f;

    /// <inheritdoc cref="MainCameraController.maxPitch"/>
    public float _maxPitch = 75f;

    /// <inheritdoc cref="MainCameraController.maxFollowDistance"/>
    public float _maxFollowDistance = 10f;

    /// <inheritdoc cref="MainCameraController.minFollowistance"/>
    public float _minFollowistance = 2f;

    /// <summary>None before the first frame.</summary>
    public MainCameraController? cameraController { get; private set; }

    public override void OnStart()
        => cameraController = new()
        {
            minPitch = _minPitch,
            maxPitch = _maxPitch,
            maxFollowDistance = _maxFollowDistance,
            minFollowistance = _minFollowistance,
            target = _target,
        };

    public override void OnFrame()
    {
        if (cameraController is not { } follow)
            return;
        follow.OnLateTick(Clock.FrameTime, Vector3.Zero);
        Transform.Position = follow.transform.Position;
        Transform.Rotation = follow.transform.Rotation;
    }

    public override void OnDestroy()
    {
        if (cameraController is { } follow && follow.transform.Exists()) // the world may be ending
            follow.transform.GameObject.Destroy();
    }
}
