namespace Client.Skills.Acts.Events;

/// <summary>Another face of the performer.</summary>
public sealed class SkillFaceEventData : SkillPerformEventData
{
    /// <summary>A <see cref="FacePart"/>.</summary>
    public int Type;

    public string FaceName = "";

    /// <summary>The picture of the eyes, or of the mouth.</summary>
    public int Eyes;
}
