using Client.Lua;
using Engine.Rendering;

namespace Client.Drama.Events;

/// <summary>Waits until somebody steps into a circle.</summary>
public sealed class CGLuaEventTrapTrigger : CGLuaEventTrigger
{
    /// <summary>Metres.</summary>
    public float radius = 2f;

    public string id = "";

    protected override (string Name, ScriptValue Value)[] Params => [("id", id), ("radius", radius)];

    public override void OnDrawGizmos()
    {
        Gizmos.Color = Marker;
        Gizmos.DrawWireSphere(Transform.Position, radius);
    }
}
