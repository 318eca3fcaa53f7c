namespace Client.Skills.Acts.Events;

/// <summary>The targets are hit: a spark, a flash and a movement.</summary>
public sealed class PerformModelEffectData : SkillPerformEventData
{
    /// <summary>A <see cref="HitReaction"/>.</summary>
    public int HitMode = (int)HitReaction.Hit;

    public float ValueT = 3.75f;
}
