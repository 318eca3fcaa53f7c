namespace Client.Actors.Motors;

/// <summary>Keeps one object at the place and turn of another for some time, and then takes itself off.</summary>
[ForScripts]
public sealed class BindToTarget : ScriptComponent
{
    /// <summary>What is moved.</summary>
    public Transform? target;

    /// <summary>What it follows.</summary>
    public Transform? bindTo;

    /// <summary>Seconds left.</summary>
    public float duration;

    public override void OnLateFrame()
    {
        if (duration <= 0f || !target.Exists() || !bindTo.Exists())
            this.Destroy();
        if (target.Exists() && bindTo.Exists())
            (target.Position, target.Rotation) = (bindTo.Position, bindTo.Rotation);
        duration -= Clock.FrameTime;
    }
}
