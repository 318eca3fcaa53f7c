/*
 * Turns presses of a slot into casts and times them against the cast before. UseSkillSlot drops a
 * press, keeps it for Tick, or passes it to CastSkill at once. CastSkill reads the sheet row,
 * picks targets and turns the unit, and StartCast then posts the event, starts the moves and
 * queues hits and summons in SkillPlayList, which fires them in later frames. CurrentSkill, _slot
 * and _castStart describe the latest cast and change together, because the timing of the next
 * press rests on all three.
 */
using Client.Skills.Ranges;
using Client.Skills.Units;
using Engine;
using Tools.SkillPreview.Stage;

namespace Tools.SkillPreview.Units;

/// <summary>A unit that casts the skills of the designers' sheets.</summary>
/// <remarks>A cast begins with its swing, then the unit is stiff and keeps one more press in mind, and then it is free.</remarks>
public sealed class SkillPreviewPlayer : SkillDataComponent
{
    private const string IdleAction = "@idle";
    private const int TargetsItself = 3;

    private readonly List<int> _skillIds;
    private readonly string _runAction;
    private int _slot;
    private float _castStart; // of the game's time
    /// <summary>
    /// _queuedSlot means something only while _queuedSkill is not 0.
    /// </summary>
    private int _queuedSlot, _queuedSkill; // 0: none

    public SkillPreviewPlayer(SkillUnitDesc description, Transform parent) : base(description.modelName, parent)
    {
        (_skillIds, _runAction) = (description.skillIds, description.runAction);
        AddState(new SkillUnitMoveState(this));
        AddState(new SkillUnitCastState(this));
        AddState(new SkillUnitIdleState(this));
        AddState(new SkillUnitHitState(this));
        SetStartState(SkillUnitStateKind.Idle);
    }

    /// <summary>The last one that was cast.</summary>
    public SkillData? CurrentSkill { get; private set; }

    /// <summary>
    /// Milliseconds: a cast begun 0.35 s ago gives 350.
    /// </summary>
    private float SinceCast => (Clock.Time - _castStart) * 1000f; // as the sheets have it

    /// <summary>A button was pressed. During a cast this may mean the next skill in a row, or count later.</summary>
    public void UseSkillSlot(int slot)
    {
        int id = GetSkillForSlot(slot);
        if (id == 0)
        {
            Log.Error("skillid = 0");
            return;
        }
        if (CurrentSkill is { } current)
        {
            bool isSame = slot == _slot, hasNext = isSame && current.next_skill != 0;
            // With a swing of 300, a stiff time of 800 and a next_skill_time of 1200, the same
            // slot is ignored at 200, keeps next_skill for later at 500, casts it at once at 1000
            // and starts again from the slot's own skill at 1300. Another slot breaks into the
            // swing at 200, but has to wait at 500.
            if (SinceCast < current.cast_swing_time)
            {
                if (isSame)
                    return;
            }
            else if (SinceCast < current.cast_stiff_time)
            {
                int wanted = hasNext ? current.next_skill : id;
                _queuedSlot = slot;
                // A press that asks for the skill now playing is not kept, so a skill without a
                // follow-up does not repeat itself from a press in its stiff time.
                if (wanted != current.id)
                    _queuedSkill = wanted;
                return;
            }
            else if (hasNext && SinceCast <= current.next_skill_time)
                id = current.next_skill;
        }
        CastSkill(id, slot);
    }

    public override void Tick()
    {
        base.Tick();
        if (CurrentSkill is null || _queuedSkill == 0 || SinceCast < CurrentSkill.cast_stiff_time)
            return;
        (int skill, _queuedSkill) = (_queuedSkill, 0);
        // The queue is emptied before this call, so an id without a row logs one error and not one
        // each frame.
        CastSkill(skill, _queuedSlot);
    }

    public override void PlayIdleAnimation() => PlayAction(ActionOf(static buff => buff.buff_idle, IdleAction), 0f);

    public override void PlayRunAnimation() => PlayAction(ActionOf(static buff => buff.buff_run, _runAction), 0f);

    /// <summary>
    /// 0 stands for no skill. Slots beyond the list give it too, as the number pad can send more
    /// slots than the unit has skills.
    /// </summary>
    private int GetSkillForSlot(int slot) => slot >= 0 && slot < _skillIds.Count ? _skillIds[slot] : 0;

    /// <summary>The last buff that has an action of its own counts.</summary>
    private string ActionOf(Func<SkillBuffData, string> read, string usual) => Buffs.Select(read).LastOrDefault(static action => action != "", usual);

    private void CastSkill(int id, int slot)
    {
        SkillData? skill = SkillExcelLoader.Instance.GetData<SkillData>(id);
        if (skill is null)
        {
            Log.Error("skillid = 0");
            return;
        }
        // The swap is made once; the new row's own next_change_skill is not followed. If 101 names
        // 205, then 205 becomes CurrentSkill, and its times and next_skill govern the next press.
        if (skill.next_change_skill is not 0 and var other && (skill = SkillExcelLoader.Instance.GetData<SkillData>(other)) is null)
        {
            Log.Error($"next_change_skill = {other}, data = null");
            return;
        }
        List<SkillPreviewActorBuilder> targets = skill.target_type == TargetsItself ? [this] : SelectTargets(skill);
        // Must come after SelectTargets, which measures the range by the old facing, and before
        // StartCast, whose moves run along the new one.
        if (skill.target_type != TargetsItself && targets is [var first, ..])
            Face(first.GetWorldPosition() - GetWorldPosition());
        StartCast(skill, targets, slot);
    }

    private void StartCast(SkillData skill, List<SkillPreviewActorBuilder> targets, int slot)
    {
        PostEvent(new SkillCastEventArgs(skill, targets));
        PlaySkillMoves(skill, targets is [SkillPreviewPlayer first, ..] ? first : null);
        (CurrentSkill, _slot, _castStart) = (skill, slot, Clock.Time);
        // The first entry with id 0 ends the list, even if others follow it.
        foreach (SkillLogicData logic in skill.logic_datas.TakeWhile(static logic => logic.logic_id_ != 0))
        {
            if (logic.logic_type_ == SkillLogicData.Hit)
            {
                // One step for each target, so that under TargetOnly three targets are each hit
                // once. Without targets no hit is queued, while a summon needs none.
                foreach (SkillDataComponent target in targets.OfType<SkillDataComponent>())
                    SkillPlayList.Instance.AddLogicStep(this, target, logic, skill.base_pos);
            }
            else if (logic.logic_type_ == SkillLogicData.Summon)
                SkillPlayList.Instance.AddLogicStep(this, null, logic, skill.base_pos);
        }
    }

    /// <summary>The nearest units in the skill's range, then the nearest of those that are close besides.</summary>
    private List<SkillPreviewActorBuilder> SelectTargets(SkillData skill)
    {
        Vector3 origin = GetWorldPosition(), facing = GetForward();
        float DistanceTo(SkillPreviewPlayer unit) => Vector3.Distance(origin, unit.GetWorldPosition());
        bool IsInRange(SkillPreviewPlayer unit) => skill.range_type switch
        {
            RangeShape.Rectangle => RangeHelper.PointInRect(origin, facing, Vector3.Zero, 0f, skill.range_para1, skill.range_para2, unit.GetWorldPosition()),
            RangeShape.Circle => RangeHelper.PointInCircle(origin, facing, Vector3.Zero, 0f, skill.range_para1, unit.GetWorldPosition()),
            RangeShape.Fan => RangeHelper.PointInFan(origin, facing, Vector3.Zero, 0f, skill.range_para1, skill.range_para2, unit.GetWorldPosition()),
            _ => false,
        };

        // Sorting comes first because a lookup keeps the order within each group, which leaves
        // both groups nearest first.
        ILookup<bool, SkillPreviewPlayer> units = SkillPlaySceneHelper.Instance.GetUnits().OrderBy(DistanceTo).ToLookup(IsInRange);
        // Units in range go before closer ones outside it: with room for two, units in range at 3
        // and 5 metres win over one at 1 metre behind the caster.
        return [.. units[true].Concat(units[false].Where(unit => DistanceTo(unit) < skill.lock_target_distance)).Take(skill.lock_max_count)];
    }

    private void PlaySkillMoves(SkillData skill, SkillPreviewPlayer? target)
    {
        foreach (SkillMoveData move in skill.move_datas.TakeWhile(static move => move.move_type != 0))
        {
            // A move to the target becomes a straight one when there is no target. All moves are
            // started now, each with its own delay: a move_point of 200 waits 0.2 s.
            if (move.move_type is SkillMoveData.Straight or SkillMoveData.AlsoStraight || (move.IsToTarget && target is null))
                StartMove(move.move_point / 1000f, GetForward() * move.move_distance, move.move_time / 1000f);
            else if (move.IsToTarget)
                MoveTowardsTarget(move, target!);
        }
    }

    private void MoveTowardsTarget(SkillMoveData move, SkillPreviewPlayer target)
    {
        float distance = Vector3.Distance(GetWorldPosition(), target.GetWorldPosition());
        // A negative adjust_distance is a gap to keep. With -2, a target 1.5 away causes no move,
        // and one 5 away gives a way of 3, or less if move_distance is shorter.
        if (move.adjust_distance < 0f && distance < -move.adjust_distance)
            return; // near enough
        float length = MathF.Min(distance + move.adjust_distance, move.move_distance);
        // Leads to the target because CastSkill has already turned the unit towards it.
        StartMove(move.move_point / 1000f, GetForward() * length, move.move_time / 1000f);
    }
}
