namespace Client.Skills.Acts.Events;

/// <summary>Beams between the performer and the targets.</summary>
public sealed class SkillActionLineEffectData : SkillPerformEventData
{
    public SkillEffectData Effect = new();
    public string TargetBindPoint = "";
    public bool KeepAlive = true;

    /// <summary>A <see cref="Events.LineMode"/>.</summary>
    public int LineMode;
}
