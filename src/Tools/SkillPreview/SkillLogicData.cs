namespace Tools.SkillPreview;

/// <summary>A step that a skill takes at a time of its own.</summary>
public sealed class SkillLogicData
{
    internal const int Hit = 1, Summon = 2;

    /// <summary>1: a hit for each target; 2: one step without a target.</summary>
    [Label("逻辑类型")] public int logic_type_;

    /// <summary>From the cast on.</summary>
    [Label("逻辑时间（毫秒）")] public int logic_time_;

    /// <summary>The <see cref="SkillConditionData"/>; 0 ends the list.</summary>
    [Label("逻辑编号")] public int logic_id_;
}
