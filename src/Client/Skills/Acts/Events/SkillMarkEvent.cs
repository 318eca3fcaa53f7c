using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows nothing: it keeps its record in the act.</summary>
public sealed class SkillMarkEvent(SkillMarkEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner);
