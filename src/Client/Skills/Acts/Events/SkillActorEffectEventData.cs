namespace Client.Skills.Acts.Events;

/// <summary>Like <see cref="SkillActionActorEffectData"/>, for a second list of effects.</summary>
public sealed class SkillActorEffectEventData : SkillActionActorEffectData;
