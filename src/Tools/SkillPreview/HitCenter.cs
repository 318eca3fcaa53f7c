namespace Tools.SkillPreview;

/// <summary>Where the area of a hit lies.</summary>
public enum HitCenter
{
    /// <summary>No area: the target alone is hit.</summary>
    TargetOnly = 0,
    Caster = 1,

    /// <summary>Where the target stood when the skill was cast.</summary>
    TargetAtCast = 2,
    Target = 3,
}
