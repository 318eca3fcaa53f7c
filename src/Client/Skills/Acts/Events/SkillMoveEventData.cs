namespace Client.Skills.Acts.Events;

/// <summary>The model of a display slot slides to another place.</summary>
public sealed class SkillMoveEventData : SkillPerformEventData
{
    public int SlotIndex = 1;

    /// <summary>Seconds.</summary>
    public float Duration;

    public float Range;
}
