namespace Tools.SkillPreview;

/// <summary>Something that stays on a unit for a while.</summary>
public sealed class SkillBuffData : SkillDataBase
{
    /// <summary>Negative: for ever.</summary>
    public int exist_time;
    public int delay_time;

    /// <summary>Animations of a unit that carries the buff; empty: its own.</summary>
    public string buff_idle = "";
    public string buff_run = "";
    public string buff_effect = "";
    public string buff_trigger_effect = "";

    /// <summary>The buff for whoever comes within the radius; 0: none.</summary>
    public int enter_buff;

    /// <summary>The buff for everyone within the radius, each period; 0: none.</summary>
    public int period_buff;

    /// <summary>In seconds; counts when <see cref="period_num"/> is 0.</summary>
    public int period_tick_time;

    /// <summary>How many periods the buff's life has.</summary>
    public int period_num;

    /// <summary>Around the caster; 0: the buff has no area.</summary>
    public float radius;
    public SkillHitData hit_data = new();
}
