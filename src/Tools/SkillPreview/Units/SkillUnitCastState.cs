using Client.Skills.Acts;

namespace Tools.SkillPreview.Units;

/// <summary>The unit casts: the skill's act plays until the cast is over or the unit walks off.</summary>
public sealed class SkillUnitCastState(SkillDataComponent owner) : SkillUnitState(SkillUnitStateKind.Skill, owner)
{
    private float _castStartTime, _castEndTime; // of the game
    private SkillData? _skill;
    private SkillActEntity? _act;

    /// <summary>A running cast can't be left between its swing and the end of its stiff time.</summary>
    private bool IsLocked
        => _skill is { } skill && (Clock.Time - _castStartTime) * 1000f is var elapsed && elapsed >= skill.cast_swing_time && elapsed < skill.cast_stiff_time;

    public override void Exit()
    {
        _act.IfExists()?.Destroy();
        _act = null;
    }

    public override void Tick()
    {
        if (Clock.Time >= _castEndTime)
            Owner.ChangeState(SkillUnitStateKind.Idle);
    }

    public override void OnEvent(SkillUnitEventArgs told)
    {
        if (told is SkillCastEventArgs cast)
            Start(cast);
        else if (told.Kind == SkillUnitEventKind.Move && !IsLocked)
            PassOn(told);
    }

    private void Start(SkillCastEventArgs cast)
    {
        Exit();
        _skill = cast.Skill;
        _castStartTime = Clock.Time;
        _castEndTime = Clock.Time + cast.Skill.cast_back_swing_time / 1000f;
        _act = Owner.AddAct(cast.Skill.magic_performance_id);
        _act?.SetTarget(cast.Targets);
        _act?.Play(0f, SkillDataComponent.FullEffects);
    }
}
