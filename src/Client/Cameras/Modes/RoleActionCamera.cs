namespace Client.Cameras.Modes;

/// <summary>Stands and looks where another object does, which a script or a clip moves. The view glides there.</summary>
[ForScripts]
public class RoleActionCamera : CameraCtrlBased
{
    public Transform? target { get; set; }

    public override void OnLateTick(float seconds, Vector3 shakeOffset)
    {
        if (target.Exists())
            (transform.Position, transform.Rotation) = (target.Position, target.Rotation);
    }
}
