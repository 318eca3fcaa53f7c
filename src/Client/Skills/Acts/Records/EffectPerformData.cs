namespace Client.Skills.Acts.Records;

/// <summary>An effect at a place in the world.</summary>
public sealed class EffectPerformData() : SkillPerformEventData(PerformEventKind.EffectPerform)
{
    public SkillEffectData Effect = new();
    public bool FlagE;
    public bool FlagF;
}
