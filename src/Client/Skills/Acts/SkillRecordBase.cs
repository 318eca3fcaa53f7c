namespace Client.Skills.Acts;

/// <summary>A message to all events of an act.</summary>
public abstract class SkillRecordBase(PerformEventArgKind kind)
{
    public PerformEventArgKind Kind { get; } = kind;
}
