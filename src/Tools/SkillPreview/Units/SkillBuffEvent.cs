namespace Tools.SkillPreview.Units;

/// <summary>The unit has got or lost a buff.</summary>
public sealed record SkillBuffEvent(SkillBuffData Buff, bool IsRemoved) : SkillUnitEventArgs(SkillUnitEventKind.Buff);
