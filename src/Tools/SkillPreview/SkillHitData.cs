namespace Tools.SkillPreview;

/// <summary>How a hit shows on the one who is hit.</summary>
public sealed class SkillHitData
{
    [Label("作用对象")] public TargetSide effect_target;

    /// <summary>A timeline, and a second one that ends with the hit.</summary>
    [Label("受击动作")] public string am_beaten = "";
    [Label("受击特效")] public string am_beaten_eff = "";
    [Label("受击时长（毫秒）")] public float beaten_time;
    [Label("击退类型")] public int beat_back_type;

    /// <summary>How far the hit pushes back; 0: not at all.</summary>
    [Label("击退距离")] public float beat_dis;
    [Label("击退时长（毫秒）")] public int beat_back_move_time;
    [Label("死亡动作")] public int am_dead;
    [Label("死亡击退类型")] public int dead_back_type;
    [Label("死亡击退距离")] public float dead_dis;
    [Label("死亡击退时长（毫秒）")] public int dead_back_move_time;
}
