namespace Client.Skills.Acts.Events;

/// <summary>The head plates are hidden for a while.</summary>
public sealed class SkillHeadPlateEventData : SkillPerformEventData
{
    public bool FlagI = true;
    public bool FlagJ = true;
    public bool FlagK = true;

    /// <summary>Seconds.</summary>
    public float HoldTime;
}
