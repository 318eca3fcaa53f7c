using Client.Skills.Units;
using Engine.Collisions;
using Engine.Rendering.Renderers;

namespace Client.Skills.Acts.Events;

/// <summary>Turns the performer to stone: the meshes no longer bend, and what has a body falls, until the act ends.</summary>
public sealed class SkillActionMeshFx(SkillActionMeshFxData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private static readonly ChangeableProperty<SkinnedMeshRenderer, bool> Hardness = new(static skin => !skin.Enabled, SetHard);

    private static readonly ChangeableProperty<RigidBody, Hold> Holds = new(
        static body => new(body.UsesGravity, body.IsKinematic, body.Transform.LocalPosition, body.Transform.LocalRotation),
        static (body, hold) =>
        {
            (body.UsesGravity, body.IsKinematic) = (hold.UsesGravity, hold.IsKinematic);
            (body.Transform.LocalPosition, body.Transform.LocalRotation) = (hold.Position, hold.Rotation);
        });

    protected override void OnTrigger()
    {
        if (data.MeshMode != 0)
            return;
        GameObject model = Owner.GetModelObject();
        foreach (SkinnedMeshRenderer skin in model.GetComponentsInChildren<SkinnedMeshRenderer>())
            Change(Hardness, skin, true);
        foreach (RigidBody body in model.GetComponentsInChildren<RigidBody>().SkipLast(1))
        {
            if (body.GameObject != model) // which carries the whole model: its own parts would push it away
                Change(Holds, body, Holds.Read(body) with { UsesGravity = true, IsKinematic = false });
        }
    }

    /// <summary>Shows the mesh by a renderer of its own, which is there only meanwhile.</summary>
    private static void SetHard(SkinnedMeshRenderer skin, bool isHard)
    {
        if (skin.Enabled != isHard || (isHard && skin.GetComponent<MeshRenderer>() is not null))
            return;
        skin.Enabled = !isHard;
        if (isHard)
        {
            skin.GameObject.AddComponent<MeshFilter>().SharedMesh = skin.SharedMesh;
            skin.GameObject.AddComponent<MeshRenderer>().SharedMaterials = skin.SharedMaterials;
            return;
        }
        skin.GetComponent<MeshRenderer>()?.DestroyNow();
        skin.GetComponent<MeshFilter>()?.DestroyNow();
    }

    /// <summary>What keeps a body in its place.</summary>
    private readonly record struct Hold(bool UsesGravity, bool IsKinematic, Vector3 Position, Quaternion Rotation);
}
