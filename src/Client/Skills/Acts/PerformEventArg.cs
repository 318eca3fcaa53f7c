namespace Client.Skills.Acts;

/// <summary>Everything in the act stands still, or goes on.</summary>
public sealed record PerformEventArg(bool Paused) : SkillRecordBase(PerformEventArgKind.Pause);
