namespace Client.Skills.Acts.Events;

/// <summary>Other materials on parts of the performer.</summary>
public sealed class SkillActionChangeMaterialData : SkillPerformEventData
{
    public float Duration;

    /// <summary>A <see cref="MaterialChangeMode"/>.</summary>
    public int MaterialMode;

    public List<ChangeMaterialData> Materials = [];
}
