namespace Tools.SkillPreview.Units;

/// <summary>Something that a unit is told.</summary>
public record SkillUnitEventArgs(SkillUnitEventKind Kind);
