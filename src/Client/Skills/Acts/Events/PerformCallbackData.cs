namespace Client.Skills.Acts.Events;

/// <summary>A blow that is felt: everything in the act stands still for a moment.</summary>
public sealed class PerformCallbackData : SkillPerformEventData
{
    public float Duration = 0.1f;
}
