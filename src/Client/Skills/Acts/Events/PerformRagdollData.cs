namespace Client.Skills.Acts.Events;

/// <summary>The performer goes limp and falls.</summary>
public sealed class PerformRagdollData : SkillPerformEventData
{
    public int Gravity = -80;
    public float Duration;
}
