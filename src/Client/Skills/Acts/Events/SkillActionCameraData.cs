namespace Client.Skills.Acts.Events;

/// <summary>Other colours for the whole picture, from tables that take turns.</summary>
public sealed class SkillActionCameraData : SkillPerformEventData
{
    public List<string> Texture = [];
    public float Duration;

    /// <summary>Seconds that each table counts.</summary>
    public float FrameTime;

    /// <summary>How much the tables count.</summary>
    public float LutStrength = 1f;
}
