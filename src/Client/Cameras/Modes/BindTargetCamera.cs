namespace Client.Cameras.Modes;

/// <summary>Stands and looks where another object does, from the first moment on.</summary>
[ForScripts]
public sealed class BindTargetCamera : RoleActionCamera
{
    public override void ForcePosition() => OnLateTick(0f, Vector3.Zero);
}
