namespace Client.Skills.Acts.Events;

/// <summary>Marks a moment; nothing is shown.</summary>
public sealed class SkillMarkEventData : SkillPerformEventData
{
    public bool FlagG;
    public bool FlagH;
    public float TweenTime;
}
