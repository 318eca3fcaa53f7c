namespace Tools.SkillPreview.Units;

/// <summary>What a unit is told. Each number is that of the state that answers to it.</summary>
public enum SkillUnitEventKind
{
    Idle = 0,
    Move = 1,
    Skill = 2,
    Hit = 3,
    Buff = 4,
}
