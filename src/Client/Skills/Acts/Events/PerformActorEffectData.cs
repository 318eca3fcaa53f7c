namespace Client.Skills.Acts.Events;

/// <summary>An effect in front of the camera.</summary>
public sealed class PerformActorEffectData : SkillPerformEventData
{
    public SkillEffectData Effect = new();

    /// <summary>It stays until the act ends, however long its own life time is.</summary>
    public bool KeepAlive = true;
}
