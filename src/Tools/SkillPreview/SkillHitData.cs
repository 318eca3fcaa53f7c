namespace Tools.SkillPreview;

/// <summary>How a hit shows on the one who is hit.</summary>
public sealed class SkillHitData
{
    public TargetSide effect_target;

    /// <summary>A timeline, and a second one that ends with the hit.</summary>
    public string am_beaten = "";
    public string am_beaten_eff = "";
    public float beaten_time;
    public int beat_back_type;

    /// <summary>How far the hit pushes back; 0: not at all.</summary>
    public float beat_dis;
    public int beat_back_move_time;
    public int am_dead;
    public int dead_back_type;
    public float dead_dis;
    public int dead_back_move_time;
}
