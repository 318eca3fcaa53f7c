using Engine.Rendering;

namespace Client.Drama.Paths;

/// <summary>A point of the path that its parent is.</summary>
public class WPathPoint : ScriptComponent
{
    /// <summary>Seconds on the way from the point before.</summary>
    public float mTime = 1f;

    /// <summary>Seconds behind this point until the speed of the next part of the way is reached; below 0: at its end.</summary>
    public float mTimeToNextSpeed = -1f;

    /// <summary>The camera's field of view in degrees; below 0 for the usual one.</summary>
    public float mFov = -1f;

    /// <summary>For who makes the path.</summary>
    public int index;

    public override void OnDrawGizmos()
    {
        Gizmos.Color = WEvent.Marker;
        Gizmos.DrawWireSphere(Transform.Position, 0.3f);
    }
}
