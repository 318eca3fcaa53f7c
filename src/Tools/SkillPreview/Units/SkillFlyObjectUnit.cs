using Client.Skills.Acts;
using Tools.SkillPreview.Stage;

namespace Tools.SkillPreview.Units;

/// <summary>Something that a skill has called up: it stays or flies for a while, and ends with an act of its own.</summary>
public sealed class SkillFlyObjectUnit : SkillDataComponent
{
    private const string Model = "fly_object";

    private readonly SkillSummonedData _data;
    private readonly Vector3 _velocity;
    private readonly PreviewBuff? _ringBuff;
    private readonly float _expireTime; // of the game
    private readonly SkillActEntity? _keepAct;
    private SkillActEntity? _destroyAct;
    private float _endTime = float.MaxValue;
    private bool _isTriggered;

    /// <param name="parent">Its place, which goes with it.</param>
    /// <param name="direction">The way it flies; a longer one makes it faster.</param>
    public SkillFlyObjectUnit(Transform parent, Vector3 direction, SkillSummonedData data) : base(Model, parent)
    {
        _data = data;
        _velocity = direction * MathF.Max(0f, data.speed);
        if (SkillExcelLoader.Instance.GetData<SkillBuffData>(data.ring) is { } ring)
            _ringBuff = SkillPlayList.Instance.AddBuff(this, null, ring);
        _expireTime = Clock.Time + data.exist_time / 1000f;
        _keepAct = AddAct(data.eff_keep);
        _keepAct?.Play(0f, FullEffects);
    }

    public bool IsFinished { get; private set; }

    public override void Tick()
    {
        base.Tick();
        if (_isTriggered)
            IsFinished = Clock.Time >= _endTime;
        else if (Clock.Time >= _expireTime)
            Trigger();
        else
        {
            if (!_velocity.IsZero())
                JoystickMove(_velocity);
            if (_data.disappear_when_trigger && _ringBuff is { HasTriggered: true })
                Trigger();
        }
    }

    /// <summary>Takes it off the stage, with its place.</summary>
    public void Remove() => Release();

    private void Trigger()
    {
        _isTriggered = true;
        _keepAct.IfExists()?.Destroy();
        _endTime = Clock.Time;
        _destroyAct = AddAct(_data.eff_destroy);
        if (_destroyAct is not null)
        {
            _destroyAct.Play(0f, FullEffects);
            _endTime += _destroyAct.LifeTime;
        }
        _ringBuff?.IsFinished = true;
    }
}
