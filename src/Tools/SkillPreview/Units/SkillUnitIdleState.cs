namespace Tools.SkillPreview.Units;

/// <summary>The unit stands, ready for anything.</summary>
public sealed class SkillUnitIdleState(SkillDataComponent owner) : SkillUnitState(SkillUnitStateKind.Idle, owner)
{
    public override void Enter() => Owner.PlayIdleAnimation();

    public override void OnEvent(SkillUnitEventArgs told)
    {
        if (told.Kind is SkillUnitEventKind.Move or SkillUnitEventKind.Skill or SkillUnitEventKind.Hit)
            PassOn(told);
        else if (told.Kind == SkillUnitEventKind.Buff)
            Owner.PlayIdleAnimation(); // a buff may bring its own
    }
}
