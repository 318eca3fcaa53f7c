namespace Tools.SkillPreview;

/// <summary>Something that stays on a unit for a while.</summary>
public sealed class SkillBuffData : SkillDataBase
{
    /// <summary>Negative: for ever.</summary>
    [Label("存在时间（毫秒）")] public int exist_time;
    [Label("延迟（毫秒）")] public int delay_time;

    /// <summary>Animations of a unit that carries the buff; empty: its own.</summary>
    [Label("待机动作")] public string buff_idle = "";
    [Label("跑步动作")] public string buff_run = "";
    [Label("状态特效")] public string buff_effect = "";
    [Label("触发特效")] public string buff_trigger_effect = "";

    /// <summary>The buff for whoever comes within the radius; 0: none.</summary>
    [Label("进入时状态")] public int enter_buff;

    /// <summary>The buff for everyone within the radius, each period; 0: none.</summary>
    [Label("周期状态")] public int period_buff;

    /// <summary>In seconds; counts when <see cref="period_num"/> is 0.</summary>
    [Label("周期（秒）")] public int period_tick_time;

    /// <summary>How many periods the buff's life has.</summary>
    [Label("周期次数")] public int period_num;

    /// <summary>Around the caster; 0: the buff has no area.</summary>
    [Label("半径")] public float radius;
    [Label("受击表现")] public SkillHitData hit_data = new();
}
