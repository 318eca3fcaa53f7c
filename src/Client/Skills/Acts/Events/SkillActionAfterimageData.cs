namespace Client.Skills.Acts.Events;

/// <summary>Ghosts that the moving performer leaves behind.</summary>
public sealed class SkillActionAfterimageData : SkillPerformEventData
{
    /// <summary>Seconds between two of them.</summary>
    public float Interval = 0.1f;

    /// <summary>Seconds in which they appear.</summary>
    public float TrailTime = 2f;

    /// <summary>Seconds until one has faded.</summary>
    public float FadeTime = 10f;

    public float Duration;
}
