namespace Client.Fx.Shadows;

/// <summary>Keeps its object above a target.</summary>
[ForScripts]
[LateOrder(1)] // once the target is in place
public sealed class ProjectorFollowTarget : ScriptComponent
{
    public Transform? Target;

    /// <summary>Metres above the target.</summary>
    public float Height;

    /// <summary>Turns to a point, seen from the target's height.</summary>
    public void SetForward(float x, float y, float z) => Transform.Forward = new Vector3(x, y + Height, z) - Transform.Position;

    public override void OnLateFrame()
    {
        if (Target.Exists())
            Transform.Position = Target.Position + new Vector3(0f, Height, 0f);
    }
}
