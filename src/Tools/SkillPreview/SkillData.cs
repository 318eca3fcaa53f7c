namespace Tools.SkillPreview;

/// <summary>A skill.</summary>
public sealed class SkillData : SkillDataBase
{
    /// <summary>Cast when the same button is pressed again in time; 0: none.</summary>
    public int next_skill;

    /// <summary>Cast in place of this one unless 0.</summary>
    public int next_change_skill;

    /// <summary>From the cast on, how long a second press gives <see cref="next_skill"/>.</summary>
    public int next_skill_time;
    public HitCenter base_pos;

    /// <summary>3: the caster; else whoever stands in the range.</summary>
    public int target_type;
    public float cast_distance;
    public RangeShape range_type;

    /// <summary>The radius, or a rectangle's width.</summary>
    public float range_para1;

    /// <summary>A fan's whole opening in degrees, or a rectangle's length.</summary>
    public float range_para2;

    /// <summary>Units outside the range but nearer than this are targets when there are no others.</summary>
    public float lock_target_distance;
    public int lock_max_count;

    public int cast_swing_time;

    /// <summary>From the cast on; the next skill waits until then.</summary>
    public int cast_stiff_time;
    public int cast_back_swing_time;

    /// <summary>The name of the timeline that shows the skill.</summary>
    public string magic_performance_id = "";

    public SkillMoveData[] move_datas = [.. Enumerable.Range(0, 8).Select(_ => new SkillMoveData())];
    public SkillLogicData[] logic_datas = [.. Enumerable.Range(0, 12).Select(_ => new SkillLogicData())];
}
