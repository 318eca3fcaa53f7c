namespace Client.Skills.Acts.Records;

/// <summary>Beams between the performer and the targets.</summary>
public sealed class SkillActionLineEffectData() : SkillPerformEventData(PerformEventKind.SkillActionLineEffect)
{
    public SkillEffectData Effect = new();
    public string TargetBindPoint = "";
    public bool KeepAlive = true;

    /// <summary>A <see cref="Records.LineMode"/>.</summary>
    public int LineMode;
}
