namespace Tools.SkillPreview;

/// <summary>A skill.</summary>
public sealed class SkillData : SkillDataBase
{
    /// <summary>Cast when the same button is pressed again in time; 0: none.</summary>
    [Label("连招技能")] public int next_skill;

    /// <summary>Cast in place of this one unless 0.</summary>
    [Label("替换技能")] public int next_change_skill;

    /// <summary>From the cast on, how long a second press gives <see cref="next_skill"/>.</summary>
    [Label("连招时限（毫秒）")] public int next_skill_time;
    [Label("作用中心")] public HitCenter base_pos;

    /// <summary>3: the caster; else whoever stands in the range.</summary>
    [Label("目标类型")] public int target_type;
    [Label("施放距离")] public float cast_distance;
    [Label("范围形状")] public RangeShape range_type;

    /// <summary>The radius, or a rectangle's width.</summary>
    [Label("范围参数1")] public float range_para1;

    /// <summary>A fan's whole opening in degrees, or a rectangle's length.</summary>
    [Label("范围参数2")] public float range_para2;

    /// <summary>Units outside the range but nearer than this are targets when there are no others.</summary>
    [Label("锁定距离")] public float lock_target_distance;
    [Label("最多目标数")] public int lock_max_count;

    [Label("前摇（毫秒）")] public int cast_swing_time;

    /// <summary>From the cast on; the next skill waits until then.</summary>
    [Label("硬直结束（毫秒）")] public int cast_stiff_time;
    [Label("后摇（毫秒）")] public int cast_back_swing_time;

    /// <summary>The name of the timeline that shows the skill.</summary>
    [Label("表现文件")] public string magic_performance_id = "";

    [Label("位移")] public SkillMoveData[] move_datas = [.. Enumerable.Range(0, 8).Select(_ => new SkillMoveData())];
    [Label("逻辑")] public SkillLogicData[] logic_datas = [.. Enumerable.Range(0, 12).Select(_ => new SkillLogicData())];
}
