using Engine.Rendering;

namespace Client.Drama.Events;

/// <summary>Waits until somebody steps into a circle.</summary>
public sealed class CGLuaEventTrapTrigger : CGLuaEventTrigger
{
    /// <summary>Metres.</summary>
    public float radius = 2f;

    public string id = "";

    public override void OnDrawGizmos()
    {
        Gizmos.Color = Marker;
        Gizmos.DrawWireSphere(Transform.Position, radius);
    }
}
