namespace Client.Skills.Acts.Records;

/// <summary>Marks a moment; nothing is shown.</summary>
public sealed class PerformDataK27() : SkillPerformEventData(PerformEventKind.SkillPerformEventA)
{
    public bool FlagG;
    public bool FlagH;
    public float TweenTime;
}
