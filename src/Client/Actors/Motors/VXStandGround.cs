using Client.Worlds.Ground;

namespace Client.Actors.Motors;

/// <summary>Keeps its object on the ground; where there is none, at its height.</summary>
public sealed class VXStandGround : ScriptComponent
{
    public override void OnFrame()
    {
        if (GroundProbe.FindGround(Transform.Position, out float height))
            Transform.Position = Transform.Position with { Y = height };
    }
}
