using Client.Actors.Looks;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the performer go limp and fall, until a moment of the act or its end.</summary>
public sealed class PerformRagdoll(PerformRagdollData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    /// <summary>Several who fall at once shouldn't do it in step: by how much of the duration each differs at most.</summary>
    private const float Spread = 0.1f;

    private readonly RagdollHelperHum? _ragdoll = owner.GetModelObject().GetComponent<RagdollHelperHum>();

    public override void OnPlay(float delay)
    {
        base.OnPlay(delay);
        TriggerTime = MathF.Max(TriggerTime + data.Duration * Spread * (Random.Shared.NextSingle() * 2f - 1f), 0f);
    }

    protected override void OnTrigger()
    {
        IsShowing = _ragdoll.Exists();
        if (!_ragdoll.Exists())
            return;
        _ragdoll.PlusSGravity = data.Gravity;
        _ragdoll.PlayRagdoll();
        if (data.Duration > 0f)
            EndAt(data.Duration);
    }

    /// <summary>Lets the performer get up.</summary>
    protected override void End() => _ragdoll.IfExists()?.ResetAni();
}
