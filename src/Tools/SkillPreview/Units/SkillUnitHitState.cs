/*
 * Plays the act and the effect of a blow and returns the unit to idle when the hold time is over.
 * Other events are dropped meanwhile, not queued.
 */
using Client.Skills.Acts;

namespace Tools.SkillPreview.Units;

/// <summary>The unit is hit: it reels, is pushed back, and takes a while to stand again. Another hit starts that anew.</summary>
public sealed class SkillUnitHitState(SkillDataComponent owner) : SkillUnitState(SkillUnitStateKind.Hit, owner)
{
    private SkillActEntity? _hitAct;
    private float _holdUntil; // of the game's time

    public override void Exit()
    {
        _hitAct.IfExists()?.Destroy();
        _hitAct = null;
    }

    public override void Tick()
    {
        if (Clock.Time >= _holdUntil)
            Owner.ChangeState(SkillUnitStateKind.Idle);
    }

    public override void OnEvent(SkillUnitEventArgs told)
    {
        if (told is not SkillHitEvent { HitData: var hit } blow)
            return;
        // Milliseconds to seconds: a beaten_time of 500 at 10 s holds until 10.5 s. A further hit
        // replaces the end, even with an earlier one.
        _holdUntil = Clock.Time + hit.beaten_time / 1000f;
        if (LoadAct(hit.am_beaten) is { } beaten)
        {
            // A second hit reuses the component, so Exit has only one to destroy.
            if (!_hitAct.Exists())
                _hitAct = Owner.GetModelObject().AddComponent<SkillActEntity>();
            _hitAct.Init(beaten, Owner);
            _hitAct.Play(0f, SkillDataComponent.FullEffects);
        }
        if (Owner.AddAct(hit.am_beaten_eff) is { } effect)
        {
            // No field keeps the effect, so Exit can't end it.
            effect.SetDestroyWhenFinish(true);
            effect.Play(0f, SkillDataComponent.FullEffects);
        }
        if (hit.beat_dis > 0f)
            Owner.MoveBy(blow.Direction, hit.beat_dis, hit.beat_back_move_time);
    }
}
