namespace Client.Skills.Acts.Records;

/// <summary>Actions that the performer shows one after another.</summary>
public sealed class PerformAnimationData() : SkillPerformEventData(PerformEventKind.PerformAnimation)
{
    public List<AnimationData> Animations = [];
}
