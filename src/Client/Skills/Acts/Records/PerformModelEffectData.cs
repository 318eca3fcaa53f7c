namespace Client.Skills.Acts.Records;

/// <summary>The targets are hit: a spark, a flash and a movement.</summary>
public sealed class PerformModelEffectData() : SkillPerformEventData(PerformEventKind.PerformModelEffect)
{
    /// <summary>0 to 5.</summary>
    public int HitMode = 1;

    public float ValueT = 3.75f;
}
