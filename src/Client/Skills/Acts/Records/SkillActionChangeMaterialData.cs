namespace Client.Skills.Acts.Records;

/// <summary>Other materials on parts of the performer.</summary>
public sealed class SkillLogicNodeC() : SkillPerformEventData(PerformEventKind.SkillActionChangeMaterial)
{
    public float Duration;

    /// <summary>1: the performer also dissolves.</summary>
    public int MaterialMode;

    public List<ChangeMaterialData> Materials = [];
}
