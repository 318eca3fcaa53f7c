namespace Client.Skills.Acts.Records;

/// <summary>The model of a display slot slides to another place.</summary>
public sealed class SkillMoveEventData() : SkillPerformEventData(PerformEventKind.SkillMoveEvent)
{
    public int SlotIndex = 1;

    /// <summary>Seconds.</summary>
    public float Duration;

    public float Range;
}
