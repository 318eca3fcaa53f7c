namespace Client.Skills.Acts.Records;

/// <summary>The stage sinks below the performer.</summary>
public sealed class SkillMoveElementData() : SkillPerformEventData(PerformEventKind.SkillMoveElement)
{
    public float Duration;

    /// <summary>Metres.</summary>
    public float Distance;
}
