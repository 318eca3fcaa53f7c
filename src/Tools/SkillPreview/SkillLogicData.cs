namespace Tools.SkillPreview;

/// <summary>A step that a skill takes at a time of its own.</summary>
public sealed class SkillLogicData
{
    internal const int Hit = 1, Summon = 2;

    /// <summary>1: a hit for each target; 2: one step without a target.</summary>
    public int logic_type_;

    /// <summary>From the cast on.</summary>
    public int logic_time_;

    /// <summary>The <see cref="SkillConditionData"/>; 0 ends the list.</summary>
    public int logic_id_;
}
