namespace Client.Fx.Shadows;

/// <summary>Keeps its object at one distance from a target and on one side of it, as a camera that looks along the light needs.</summary>
[ForScripts]
[LateOrder(1)] // once the target is in place
public sealed class FollowTarget : ScriptComponent
{
    public Transform? target;

    /// <summary>Where it looks, in degrees.</summary>
    public Vector3 lightingDirection;

    public float distance = 8f;
    public float cameraOffsetX;
    public float cameraOffsetY = 0.5f;
    public float cameraOffsetZ;

    public override void OnLateFrame()
    {
        if (!target.Exists())
            return;
        Transform.EulerAngles = lightingDirection;
        Transform.Position = target.Position + new Vector3(cameraOffsetX, cameraOffsetY, cameraOffsetZ) - Transform.Forward * distance;
    }
}
