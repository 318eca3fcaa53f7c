namespace Tools.SkillPreview;

/// <summary>An object that a skill calls up.</summary>
public sealed class SkillSummonedData : SkillDataBase
{
    /// <summary>The <see cref="SkillBuffData"/> that goes with the object; 0: none.</summary>
    [Label("光环状态")] public int ring;

    /// <summary>Whether it appears at a fixed point of the scene.</summary>
    [Label("固定场景点")] public bool is_scene_pos;
    [Label("场景点X")] public float scene_x;
    [Label("场景点Z")] public float scene_z;

    /// <summary>To the caster's right and front; when neither is above 0 the place is random.</summary>
    [Label("右方偏移")] public float offset_x;
    [Label("前方偏移")] public float offset_z;

    /// <summary>In degrees to either side of the caster's front.</summary>
    [Label("随机角度")] public float random_angle;
    [Label("随机半径")] public float random_r;
    [Label("存在时间（毫秒）")] public int exist_time;

    /// <summary>In degrees from the line between caster and object.</summary>
    [Label("移动方向")] public float move_dir;
    [Label("触发后消失")] public bool disappear_when_trigger;

    /// <summary>0: it stays where it is.</summary>
    [Label("速度")] public float speed;

    /// <summary>Timelines of its life and of its end.</summary>
    [Label("持续特效")] public string eff_keep = "";
    [Label("消失特效")] public string eff_destroy = "";
}
