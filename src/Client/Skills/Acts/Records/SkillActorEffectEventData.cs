namespace Client.Skills.Acts.Records;

/// <summary>Like <see cref="SkillEffectEventData"/>, for a second list of effects.</summary>
public sealed class SkillLogicNodeE() : SkillEffectEventData(PerformEventKind.SkillActorEffectEvent);
