namespace Client.Skills.Acts.Events;

/// <summary>The stage sinks below the performer.</summary>
public sealed class SkillMoveElementData : SkillPerformEventData
{
    public float Duration;

    /// <summary>Metres.</summary>
    public float Distance;
}
