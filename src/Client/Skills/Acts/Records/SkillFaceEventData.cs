namespace Client.Skills.Acts.Records;

/// <summary>Another face of the performer.</summary>
public sealed class SkillFaceEventData() : SkillPerformEventData(PerformEventKind.SkillFaceEvent)
{
    /// <summary>A <see cref="FacePart"/>.</summary>
    public int Type;

    public string FaceName = "";

    /// <summary>The picture of the eyes, or of the mouth.</summary>
    public int Eyes;
}
