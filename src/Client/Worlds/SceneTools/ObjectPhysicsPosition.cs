using Engine.Collisions;

namespace Client.Worlds.SceneTools;

/// <summary>Puts its object onto the ground when an animation, a message or a tool asks for it.</summary>
public sealed class ObjectPhysicsPosition : ScriptComponent
{
    /// <summary>How far above and below the object ground is looked for.</summary>
    private const float Reach = 100f;

    public void StartPhysics()
    {
        Vector3 position = Transform.Position;
        if (Physics.RayCast(position + Reach * Axis.Up, -Axis.Up, out RayHit hit, 2f * Reach, Layers.Mask("Terrain")))
            Transform.Position = position with { Y = hit.Point.Y };
    }
}
