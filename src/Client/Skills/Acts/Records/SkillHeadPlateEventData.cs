namespace Client.Skills.Acts.Records;

/// <summary>The head plates are hidden for a while.</summary>
public sealed class SkillLogicNodeD() : SkillPerformEventData(PerformEventKind.SkillPerformEventB)
{
    public bool FlagI = true;
    public bool FlagJ = true;
    public bool FlagK = true;

    /// <summary>Seconds.</summary>
    public float HoldTime;
}
