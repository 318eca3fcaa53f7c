using Client.Skills.Units;

namespace Tools.SkillPreview.Units;

/// <summary>Show a skill.</summary>
public sealed class SkillCastEventArgs(SkillData skill, List<SkillPreviewActorBuilder> targets) : SkillUnitEventArgs(SkillUnitEventKind.Skill)
{
    public SkillData Skill { get; } = skill;

    public List<SkillPreviewActorBuilder> Targets { get; } = targets;
}
