namespace Client.Fx.Surfaces;

/// <summary>Spins its object; the speeds are in degrees a second, about its own axes.</summary>
public sealed class SelfRotate : ScriptComponent
{
    public float x;
    public float y;
    public float z;

    public override void OnFrame() => Transform.Rotate(new Vector3(x, y, z) * Clock.FrameTime);
}
