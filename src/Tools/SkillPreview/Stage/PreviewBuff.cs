using Tools.SkillPreview.Units;

namespace Tools.SkillPreview.Stage;

/// <summary>A buff at work: it comes onto its target after a while and goes again. One with a radius also hits whoever is near.</summary>
public sealed class PreviewBuff
{
    private readonly int _serial = ++SkillPlayList.Instance.LastSerial; // the same buff can be on a unit twice
    private readonly SkillDataComponent _caster;
    private readonly SkillDataComponent? _target;
    private readonly SkillBuffData _data;
    private readonly float _endTime; // of the game, as all times here
    private readonly float _period;
    private float _startTime;
    private float _nextTick;
    private List<SkillPreviewPlayer> _inRange = [], _wasInRange = [];

    /// <param name="caster">The area is around it.</param>
    /// <param name="target">Carries the buff; none for an area alone, which ends when its owner says so.</param>
    public PreviewBuff(SkillDataComponent caster, SkillDataComponent? target, SkillBuffData data)
    {
        (_caster, _target, _data) = (caster, target, data);
        _startTime = Clock.Time + data.delay_time / 1000f;
        _endTime = data.exist_time < 0 ? float.MaxValue : Clock.Time + data.exist_time / 1000f;
        _nextTick = Clock.Time;
        _period = data.period_num >= 1 ? data.exist_time / (data.period_num * 1000f) : data.period_tick_time;
    }

    /// <summary>Whether the area has hit anybody.</summary>
    public bool HasTriggered { get; private set; }

    public bool IsFinished { get; set; }

    /// <summary>Runs each frame.</summary>
    public void Tick()
    {
        if (!(_target ?? _caster).Exists)
        {
            IsFinished = true;
            return;
        }
        if (_target is not null && Clock.Time >= _startTime)
        {
            _target.ChangeBuff(_serial, _data, isRemoved: false);
            _startTime = float.MaxValue;
        }
        if (_data.radius > 0f && _caster.Exists) // a buff on somebody outlives what gave it
            TickArea();
        if (_target is not null && Clock.Time >= _endTime)
        {
            _target.ChangeBuff(_serial, _data, isRemoved: true);
            IsFinished = true;
        }
    }

    private void TickArea()
    {
        (_inRange, _wasInRange) = (_wasInRange, _inRange);
        _inRange.Clear();
        if (_data.hit_data.effect_target == TargetSide.Opponents)
        {
            foreach (SkillPreviewPlayer unit in SkillPlaySceneHelper.Instance.GetUnits())
            {
                if (Vector3.Distance(unit.GetWorldPosition(), _caster.GetWorldPosition()) < _data.radius)
                    _inRange.Add(unit);
            }
        }
        if (Clock.Time >= _nextTick)
        {
            _nextTick = _period > 0f ? Clock.Time + _period : float.MaxValue; // without a period there is one tick, not one each frame
            Hit(_inRange, _data.period_buff);
        }
        if (_data.enter_buff != 0)
            Hit(_inRange.Except(_wasInRange), _data.enter_buff);
    }

    private void Hit(IEnumerable<SkillPreviewPlayer> units, int buffId)
    {
        SkillBuffData? buff = SkillExcelLoader.Instance.GetData<SkillBuffData>(buffId);
        foreach (SkillPreviewPlayer unit in units)
        {
            if (buff is not null)
                SkillPlayList.Instance.AddBuff(_caster, unit, buff);
            unit.PostEvent(new SkillHitEvent(_data.hit_data, _caster.GetForward()));
            HasTriggered = true;
        }
    }
}
