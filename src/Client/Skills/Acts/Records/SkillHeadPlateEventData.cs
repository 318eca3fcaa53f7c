namespace Client.Skills.Acts.Records;

/// <summary>The head plates are hidden for a while.</summary>
public sealed class SkillHeadPlateEventData() : SkillPerformEventData(PerformEventKind.SkillHeadPlateEvent)
{
    public bool FlagI = true;
    public bool FlagJ = true;
    public bool FlagK = true;

    /// <summary>Seconds.</summary>
    public float HoldTime;
}
