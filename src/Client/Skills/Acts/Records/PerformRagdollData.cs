namespace Client.Skills.Acts.Records;

/// <summary>The performer goes limp and falls.</summary>
public sealed class PerformRagdollData() : SkillPerformEventData(PerformEventKind.PerformRagdoll)
{
    public int Gravity = -80;
    public float Duration;
}
