using Engine.Collisions;

namespace Client.Skills.Drops;

/// <summary>Throws a body into the air and lets it bounce on the ground.</summary>
[ForScripts]
public sealed class DropAnmation : ScriptComponent
{
    /// <summary>The strength of the throw.</summary>
    public float height = 3f;

    /// <summary>Of the ground: 0 lands dead, 1 bounces back without loss.</summary>
    public float bounciness = 0.8f;

    /// <summary>Follows the body.</summary>
    public GameObject? bindObj;

    /// <summary>The body.</summary>
    public GameObject? go;

    public GameObject? ground;

    /// <remarks>Not before: scripts fill in the values once they have the component.</remarks>
    public override void OnStart()
    {
        ground.IfExists()?.GetComponent<MeshCollider>()?.Material.Bounciness = bounciness;
        go.IfExists()?.GetComponent<RigidBody>()?.AddImpulse(height * Axis.Up);
    }

    public override void OnFrame()
    {
        if (bindObj.Exists() && go.Exists())
            bindObj.Transform.Position = go.Transform.Position;
    }
}
