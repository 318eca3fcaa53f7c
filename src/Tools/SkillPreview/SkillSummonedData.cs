namespace Tools.SkillPreview;

/// <summary>An object that a skill calls up.</summary>
public sealed class SkillSummonedData : SkillDataBase
{
    /// <summary>The <see cref="SkillBuffData"/> that goes with the object; 0: none.</summary>
    public int ring;

    /// <summary>Whether it appears at a fixed point of the scene.</summary>
    public bool is_scene_pos;
    public float scene_x;
    public float scene_z;

    /// <summary>To the caster's right and front; when neither is above 0 the place is random.</summary>
    public float offset_x;
    public float offset_z;

    /// <summary>In degrees to either side of the caster's front.</summary>
    public float random_angle;
    public float random_r;
    public int exist_time;

    /// <summary>In degrees from the line between caster and object.</summary>
    public float move_dir;
    public bool disappear_when_trigger;

    /// <summary>0: it stays where it is.</summary>
    public float speed;

    /// <summary>Timelines of its life and of its end.</summary>
    public string eff_keep = "";
    public string eff_destroy = "";
}
