namespace Tools.SkillPreview;

/// <summary>Whom a step of a skill hits, and with what.</summary>
public sealed class SkillConditionData : SkillDataBase
{
    public RangeShape range_type;

    /// <summary>In degrees.</summary>
    public float range_angle;
    public float range_offset_x;
    public float range_offset_z;
    public float range_para1;
    public float range_para2;

    /// <summary>A hit is shown when one of them isn't 0.</summary>
    public int[] hit_effect_ = new int[3];

    /// <summary>The <see cref="SkillBuffData"/> that everyone hit gets.</summary>
    public int[] hit_buff = new int[3];
    public SkillHitData hit_data = new();
}
