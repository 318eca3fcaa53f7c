namespace Client.Skills.Acts.Records;

/// <summary>The performer grows or shrinks.</summary>
public sealed class PerformDataK15() : SkillPerformEventData(PerformEventKind.SkillScaleTweenEvent)
{
    public float Scale = 1f;
    public float TweenTime = 1f;

    /// <summary>Seconds after which it ends by itself; 0: with the act.</summary>
    public float Duration;
}
