namespace Client.Skills.Acts.Events;

/// <summary>An effect at a place in the world.</summary>
public sealed class EffectPerformData : SkillPerformEventData
{
    public SkillEffectData Effect = new();
    public bool FlagE;
    public bool FlagF;
}
