/*
 * Keeps one act per effect name: a buff that comes starts it if none is held, and one that goes
 * destroys it only once the owner's GetBuffEffects no longer lists that effect, so the list must
 * be updated before the event is posted.
 */
using Client.Skills.Acts;

namespace Tools.SkillPreview.Units;

/// <summary>Shows the effects of a unit's buffs, each once however many buffs have it.</summary>
public sealed class SkillUnitBuffState(SkillDataComponent owner) : SkillUnitState(SkillUnitStateKind.Buff, owner)
{
    private readonly Dictionary<string, SkillActEntity> _buffActs = [];

    public override void OnEvent(SkillUnitEventArgs told)
    {
        if (told is not SkillBuffEvent { Buff.buff_effect: var effect } change)
            return;
        if (!change.IsRemoved)
            Show(effect);
        else if (!Owner.GetBuffEffects().Contains(effect) && _buffActs.Remove(effect, out SkillActEntity? act) && act.Exists())
            act.Destroy();
    }

    private void Show(string effect)
    {
        if (_buffActs.ContainsKey(effect) || Owner.AddAct(effect) is not { } act)
            return;
        // The act has to last until the buff's removal destroys it.
        act.SetLifeTime(float.MaxValue);
        act.Play(0f, SkillDataComponent.FullEffects);
        _buffActs.Add(effect, act);
    }
}
