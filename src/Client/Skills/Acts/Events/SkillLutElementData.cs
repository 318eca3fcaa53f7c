namespace Client.Skills.Acts.Events;

/// <summary>Other colours for the whole picture, from a table.</summary>
public sealed class SkillLutElementData : SkillPerformEventData
{
    public string Texture = "";

    /// <summary>Seconds of the whole, fades included.</summary>
    public float Duration;

    public float FadeInTime;
    public float FadeOutTime;

    /// <summary>How much the table counts.</summary>
    public float Strength;
}
