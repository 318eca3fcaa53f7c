/*
 * Carries one delayed effect of a cast to the moment it happens. SkillPlayList holds it, removes
 * it once the clock reaches FireTime and then calls Fire. Fire reads the step's row in the sheets
 * and either has the scene summon something at the caster's model or goes through CheckHits, which
 * picks the units and leaves the event and the buffs to Hit.
 */
using Client.Skills.Ranges;
using Tools.SkillPreview.Units;

namespace Tools.SkillPreview.Stage;

/// <summary>A step that a skill takes some time after its cast: it hits those in an area, or calls something up.</summary>
public sealed class SkillPlaySceneStepper(SkillDataComponent caster, SkillDataComponent? target, SkillLogicData logic, HitCenter center)
{
    /// <summary>
    /// Read while the step is made, so TargetAtCast strikes where the target stood even if it has
    /// since walked off or gone.
    /// </summary>
    private readonly Vector3 _targetPoint = target?.GetWorldPosition() ?? Vector3.Zero;

    /// <summary>Of the game's time.</summary>
    public float FireTime { get; } = Clock.Time + logic.logic_time_ / 1000f;

    public void Fire()
    {
        if (!caster.Exists)
            return;
        if (logic.logic_type_ == SkillLogicData.Hit && SkillExcelLoader.Instance.GetData<SkillConditionData>(logic.logic_id_) is { } condition)
            CheckHits(condition);
        else if (logic.logic_type_ == SkillLogicData.Summon && SkillExcelLoader.Instance.GetData<SkillSummonedData>(logic.logic_id_) is { } summoned)
            SkillPlaySceneHelper.Instance.AddSummoned(caster.GetModelTransform(), summoned);
    }

    private void CheckHits(SkillConditionData condition)
    {
        SkillPlaySceneHelper scene = SkillPlaySceneHelper.Instance;
        if (scene.GetMainUnit() is not { } main)
            return;
        SkillDataComponent? alive = target is { Exists: true } ? target : null;
        if (center == HitCenter.TargetOnly)
        {
            if (alive is not null)
                Hit(alive, condition);
            return;
        }
        // For Caster this is where the main unit stands now, not where it stood at the cast. A
        // Target that has gone takes the last arm.
        Vector3 middle = center switch
        {
            HitCenter.Caster => main.GetWorldPosition(),
            HitCenter.TargetAtCast => _targetPoint,
            HitCenter.Target when alive is not null => alive.GetWorldPosition(),
            _ => Vector3.Zero,
        };
        // GetUnits leaves out the main unit, which can be hit through TargetOnly alone. It returns
        // the scene's own list, so adding a unit during this loop would make it throw.
        foreach (SkillPreviewPlayer unit in scene.GetUnits())
        {
            if (IsInRange(condition, middle, main.GetForward(), unit.GetWorldPosition()))
                Hit(unit, condition);
        }
    }

    private static bool IsInRange(SkillConditionData area, Vector3 middle, Vector3 facing, Vector3 point)
    {
        Vector3 offset = new(area.range_offset_x, 0f, area.range_offset_z);
        return area.range_type switch
        {
            RangeShape.Rectangle => RangeHelper.PointInRect(middle, facing, offset, area.range_angle, area.range_para1, area.range_para2, point),
            RangeShape.Circle => RangeHelper.PointInCircle(middle, facing, offset, area.range_angle, area.range_para1, point),
            RangeShape.Fan => RangeHelper.PointInFan(middle, facing, offset, area.range_angle, area.range_para1, area.range_para2, point),
            _ => false,
        };
    }

    private void Hit(SkillDataComponent unit, SkillConditionData condition)
    {
        // With hit_effect_ all 0 the unit gets no hit event, yet the buffs below still apply.
        if (condition.hit_effect_.Any(static effect => effect != 0))
            unit.PostEvent(new SkillHitEvent(condition.hit_data, caster.GetForward()));
        foreach (int id in condition.hit_buff)
        {
            if (SkillExcelLoader.Instance.GetData<SkillBuffData>(id) is { } buff)
                SkillPlayList.Instance.AddBuff(caster, unit, buff);
        }
    }
}
