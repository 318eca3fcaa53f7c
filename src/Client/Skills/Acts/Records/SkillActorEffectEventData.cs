namespace Client.Skills.Acts.Records;

/// <summary>Like <see cref="SkillActionActorEffectData"/>, for a second list of effects.</summary>
public sealed class SkillActorEffectEventData() : SkillActionActorEffectData(PerformEventKind.SkillActorEffectEvent);
