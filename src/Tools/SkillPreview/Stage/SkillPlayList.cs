using Tools.SkillPreview.Units;

namespace Tools.SkillPreview.Stage;

/// <summary>What casts have set going: their later steps, and the buffs.</summary>
public sealed class SkillPlayList : WorldSystem<SkillPlayList>
{
    private readonly List<SkillPlaySceneStepper> _logicSteps = [];
    private readonly List<PreviewBuff> _activeBuffs = [];

    internal int LastSerial { get; set; }

    public PreviewBuff AddBuff(SkillDataComponent caster, SkillDataComponent? target, SkillBuffData buff)
    {
        PreviewBuff added = new(caster, target, buff);
        _activeBuffs.Add(added);
        return added;
    }

    public void AddLogicStep(SkillDataComponent caster, SkillDataComponent? target, SkillLogicData logic, HitCenter center)
        => _logicSteps.Add(new(caster, target, logic, center));

    /// <summary>Runs each frame, after the units have moved. What it sets going comes in the next one.</summary>
    public void Tick()
    {
        for (int i = _logicSteps.Count - 1; i >= 0; i--)
        {
            SkillPlaySceneStepper step = _logicSteps[i];
            if (Clock.Time < step.FireTime)
                continue;
            _logicSteps.RemoveAt(i); // first: a step that fails must not come again
            step.Fire();
        }
        for (int i = _activeBuffs.Count - 1; i >= 0; i--)
        {
            PreviewBuff buff = _activeBuffs[i];
            buff.Tick();
            if (buff.IsFinished)
                _activeBuffs.RemoveAt(i);
        }
    }
}
