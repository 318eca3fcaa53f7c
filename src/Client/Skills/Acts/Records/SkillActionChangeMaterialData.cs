namespace Client.Skills.Acts.Records;

/// <summary>Other materials on parts of the performer.</summary>
public sealed class SkillActionChangeMaterialData() : SkillPerformEventData(PerformEventKind.SkillActionChangeMaterial)
{
    public float Duration;

    /// <summary>A <see cref="MaterialChangeMode"/>.</summary>
    public int MaterialMode;

    public List<ChangeMaterialData> Materials = [];
}
