namespace Client.Skills.Acts;

/// <summary>What one event of an act can tell the others.</summary>
public enum PerformEventArgKind
{
    Pause,
}
