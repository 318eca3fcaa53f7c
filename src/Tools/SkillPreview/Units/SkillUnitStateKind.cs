namespace Tools.SkillPreview.Units;

/// <summary>What a unit does at a time.</summary>
public enum SkillUnitStateKind
{
    Idle = 0,
    Move = 1,
    Skill = 2,
    Hit = 3,

    /// <summary>Never a unit's current state: it hears everything beside that.</summary>
    Buff = 4,
}
