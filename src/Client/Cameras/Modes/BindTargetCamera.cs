namespace Client.Cameras.Modes;

/// <summary>Stands and looks where another object does, from the first moment on.</summary>
[ForScripts]
public sealed class BindTargetCamera : CameraCtrlBased
{
    public Transform? target { get; set; }

    public override void ForcePosition() => OnLateTick(0f, Vector3.Zero);

    public override void OnLateTick(float seconds, Vector3 shakeOffset)
    {
        if (target.Exists())
            (transform.Position, transform.Rotation) = (target.Position, target.Rotation);
    }
}
