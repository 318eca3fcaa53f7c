namespace Client.Skills.Acts.Records;

/// <summary>Another face of the performer.</summary>
public sealed class SkillFaceEventData() : SkillPerformEventData(PerformEventKind.SkillFaceEvent)
{
    /// <summary>1 to 3.</summary>
    public int Type;

    public string FaceName = "";

    /// <summary>The picture of the eyes.</summary>
    public int Eyes;
}
