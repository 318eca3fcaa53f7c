using Client.Skills.Units;

namespace Tools.SkillPreview.Units;

/// <summary>Show a skill.</summary>
public sealed record SkillCastEventArgs(SkillData Skill, List<SkillPreviewActorBuilder> Targets) : SkillUnitEventArgs(SkillUnitEventKind.Skill);
