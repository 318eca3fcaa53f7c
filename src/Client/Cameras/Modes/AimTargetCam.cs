namespace Client.Cameras.Modes;

/// <summary>Looks at somebody else than the player, from the same side and a little nearer.</summary>
[ForScripts]
public sealed class AimTargetCam : CameraCtrlBased
{
    /// <summary>The share of the distance that the usual view keeps.</summary>
    private const float Nearness = 0.8f;

    public Transform? target { get; set; }

    public override void OnLateTick(float seconds, Vector3 shakeOffset)
    {
        if (!target.Exists())
            return;
        MainCameraController follow = MainCamera.Instance.camMain;
        (fov, nearClip, farClip) = (follow.fov, follow.nearClip, follow.farClip);
        transform.Rotation = follow.transform.Rotation;
        transform.Position = target.Position - transform.Forward * (follow.defaultFollowDistance * Nearness);
    }
}
