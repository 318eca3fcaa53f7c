namespace Client.Skills.Tables;

/// <summary>An effect of a skill, and where it appears.</summary>
[ForScripts]
public sealed class VXSkillGfx
{
    [NotForScripts]
    public int ID { get; set; }

    public string? FilePath { get; set; }

    /// <summary>Seconds after the start of its part of the skill.</summary>
    public float BornTime { get; set; }

    /// <summary>The bone at which it appears.</summary>
    public string? RefBone { get; set; }

    public Vector3 Pos { get; set; }

    /// <summary>Euler angles in degrees.</summary>
    public Vector3 Rot { get; set; }

    [NotForScripts]
    public int AutoPosRot { get; set; }

    /// <summary>Whether it moves along with its bone.</summary>
    public bool AsChild { get; set; }

    [NotForScripts]
    public bool SkillTargetPos { get; set; }

    [NotForScripts]
    public bool AnmScope { get; set; }
}
