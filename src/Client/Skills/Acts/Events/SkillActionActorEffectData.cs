namespace Client.Skills.Acts.Events;

/// <summary>An effect at the performer or at each target.</summary>
public class SkillActionActorEffectData : SkillPerformEventData
{
    public SkillEffectData Effect = new();

    /// <summary>The effect moves with the point it was made at.</summary>
    public bool Attach;

    /// <summary>It stays until the act ends, however long its own life time is.</summary>
    public bool KeepAlive = true;

    public bool FlagA;

    /// <summary>Shown once at the performer instead of at each target.</summary>
    public bool OnSelf = true;
}
