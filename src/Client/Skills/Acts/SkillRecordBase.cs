namespace Client.Skills.Acts;

/// <summary>A message to all events of an act.</summary>
public abstract record SkillRecordBase(PerformEventArgKind Kind);
