namespace Client.Skills.Acts.Records;

/// <summary>Marks a moment; nothing is shown.</summary>
public sealed class SkillMarkEventData() : SkillPerformEventData(PerformEventKind.SkillMarkEvent)
{
    public bool FlagG;
    public bool FlagH;
    public float TweenTime;
}
