namespace Tools.SkillPreview;

/// <summary>Whom a step of a skill hits, and with what.</summary>
public sealed class SkillConditionData : SkillDataBase
{
    [Label("范围形状")] public RangeShape range_type;

    /// <summary>In degrees.</summary>
    [Label("范围偏转角")] public float range_angle;
    [Label("横向偏移")] public float range_offset_x;
    [Label("纵向偏移")] public float range_offset_z;
    [Label("范围参数1")] public float range_para1;
    [Label("范围参数2")] public float range_para2;

    /// <summary>A hit is shown when one of them isn't 0.</summary>
    [Label("命中效果")] public int[] hit_effect_ = new int[3];

    /// <summary>The <see cref="SkillBuffData"/> that everyone hit gets.</summary>
    [Label("附加状态")] public int[] hit_buff = new int[3];
    [Label("受击表现")] public SkillHitData hit_data = new();
}
