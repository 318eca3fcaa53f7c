namespace Client.Skills.Acts.Events;

/// <summary>A glow and a tint on the performer.</summary>
public sealed class SkillColorEventData : SkillPerformEventData
{
    public float HitValue;
    public Color MainColor;
    public float FresnelPower;
    public Color FresnelColor;

    /// <summary>A known preset stands in for the two values and colours.</summary>
    public int PresetId;

    /// <summary>Seconds; the extra time comes on top.</summary>
    public float Duration;

    public float ExtraTime;
    public bool KeepAlive = true;
}
