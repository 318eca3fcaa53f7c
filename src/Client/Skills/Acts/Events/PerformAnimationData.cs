namespace Client.Skills.Acts.Events;

/// <summary>Actions that the performer shows one after another.</summary>
public sealed class PerformAnimationData : SkillPerformEventData
{
    public List<AnimationData> Animations = [];
}
