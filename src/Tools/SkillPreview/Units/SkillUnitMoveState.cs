namespace Tools.SkillPreview.Units;

/// <summary>The unit runs. Blows don't stop it.</summary>
public sealed class SkillUnitMoveState(SkillDataComponent owner) : SkillUnitState(SkillUnitStateKind.Move, owner)
{
    public override void Enter() => Owner.PlayRunAnimation();

    public override void OnEvent(SkillUnitEventArgs told)
    {
        if (told is SkillJoystickEventArgs stick)
            Owner.JoystickMove(stick.Direction);
        else if (told.Kind is SkillUnitEventKind.Idle or SkillUnitEventKind.Skill)
            PassOn(told);
        else if (told.Kind == SkillUnitEventKind.Buff)
            Owner.PlayRunAnimation(); // a buff may bring its own
    }
}
