using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Like <see cref="SkillActionActorEffect"/>, for a second list of effects.</summary>
public sealed class SkillActorEffectEvent(SkillActorEffectEventData data, SkillPreviewActorBuilder owner) : SkillActionActorEffect(data, owner);
