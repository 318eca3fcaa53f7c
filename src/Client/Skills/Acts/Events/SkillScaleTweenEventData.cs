namespace Client.Skills.Acts.Events;

/// <summary>The performer grows or shrinks.</summary>
public sealed class SkillScaleTweenEventData : SkillPerformEventData
{
    public float Scale = 1f;
    public float TweenTime = 1f;

    /// <summary>Seconds after which it is as large as before; 0: nothing changes.</summary>
    public float Duration;
}
