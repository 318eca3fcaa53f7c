namespace Tools.SkillPreview.Units;

/// <summary>Something that a unit is told.</summary>
public class SkillUnitEventArgs(SkillUnitEventKind kind)
{
    public SkillUnitEventKind Kind { get; } = kind;
}
