namespace Client.Skills.Acts;

/// <summary>Everything in the act stands still, or goes on.</summary>
public sealed class PerformEventArg(bool paused) : SkillRecordBase(PerformEventArgKind.Pause)
{
    public bool Paused { get; } = paused;
}
