namespace Client.Skills.Acts.Records;

/// <summary>Beams between the performer and the targets.</summary>
public sealed class SkillLogicNodeA() : SkillPerformEventData(PerformEventKind.SkillActionLineEffect)
{
    public SkillEffectData Effect = new();
    public string TargetBindPoint = "";
    public bool KeepAlive = true;

    /// <summary>Which units the beams join, 0 to 2.</summary>
    public int LineMode;
}
