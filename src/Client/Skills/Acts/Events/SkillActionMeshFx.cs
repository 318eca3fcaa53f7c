using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.Collisions;
using Engine.Rendering.Renderers;

namespace Client.Skills.Acts.Events;

/// <summary>Turns the performer to stone: the meshes no longer bend, and what has a body falls, until the act ends.</summary>
public sealed class SkillActionMeshFx(SkillActionMeshFxData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly List<(SkinnedMeshRenderer Skin, MeshRenderer Stone, MeshFilter Filter)> _stones = [];
    private readonly List<(RigidBody Body, bool UsesGravity, bool IsKinematic)> _falling = [];

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        if (data.MeshMode != 0)
            return;
        GameObject model = Owner.GetModelObject();
        foreach (SkinnedMeshRenderer skin in model.GetComponentsInChildren<SkinnedMeshRenderer>())
        {
            if (skin.Enabled && skin.GetComponent<MeshRenderer>() is null)
                Harden(skin);
        }
        foreach (RigidBody body in model.GetComponentsInChildren<RigidBody>().SkipLast(1))
        {
            _falling.Add((body, body.UsesGravity, body.IsKinematic));
            (body.UsesGravity, body.IsKinematic) = (true, false);
        }
    }

    public override void Stop()
    {
        base.Stop();
        Release();
    }

    /// <summary>Undoes what the event has changed, and nothing else.</summary>
    public override void Release()
    {
        foreach ((SkinnedMeshRenderer skin, MeshRenderer stone, MeshFilter filter) in _stones)
        {
            if (!skin.Exists())
                continue;
            skin.Enabled = true;
            stone.DestroyNow();
            filter.DestroyNow();
        }
        _stones.Clear();
        foreach ((RigidBody body, bool usesGravity, bool isKinematic) in _falling)
        {
            if (body.Exists())
                (body.UsesGravity, body.IsKinematic) = (usesGravity, isKinematic);
        }
        _falling.Clear();
    }

    private void Harden(SkinnedMeshRenderer skin)
    {
        MeshFilter filter = skin.GameObject.AddComponent<MeshFilter>();
        filter.SharedMesh = skin.SharedMesh;
        MeshRenderer stone = skin.GameObject.AddComponent<MeshRenderer>();
        stone.SharedMaterials = skin.SharedMaterials;
        skin.Enabled = false;
        _stones.Add((skin, stone, filter));
    }
}
