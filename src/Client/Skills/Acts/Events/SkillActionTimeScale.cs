using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine;

namespace Client.Skills.Acts.Events;

/// <summary>Lets time run slower or faster for everybody, for some real seconds or until the act ends.</summary>
/// <remarks>Several at once multiply, and each takes back only its own factor.</remarks>
public sealed class SkillActionTimeScale : SkillPerformEvent
{
    private readonly SkillLogicNodeB _data;
    private readonly float _factor;
    private float _endTime; // on the act's clock, which runs with the time that changes here
    private float? _change; // what time was multiplied by; none: it runs as usual

    public SkillActionTimeScale(SkillLogicNodeB data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _factor = data.TimeScale;
        if (_factor > 0f)
            return;
        Log.Warning(FormattableString.Invariant($"an act can't make time run {data.TimeScale} times as fast"));
        _factor = 1f;
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        Log.Info(FormattableString.Invariant($"TimeScale  Update{localTime}  {_endTime}"));
        if (localTime >= _endTime)
            ResetTime();
    }

    public override void OnTrigger()
    {
        float scale = Clock.TimeScale;
        Clock.TimeScale = scale * _factor;
        _change = scale > 0f ? Clock.TimeScale / scale : _factor; // there is a limit to how fast it can run
        _endTime = StartTime + _data.HoldTime * Clock.TimeScale;
        Log.Info(FormattableString.Invariant($"TimeScale  Trigger{Clock.TimeScale}"));
    }

    public override void Stop()
    {
        base.Stop();
        ResetTime();
    }

    public override void Release() => ResetTime();

    /// <summary>Lets time run as it would without this event.</summary>
    public void ResetTime()
    {
        if (_change is not { } change)
            return;
        Log.Info(FormattableString.Invariant($"TimeScale  ResetTime{Clock.TimeScale}  {change}"));
        Clock.TimeScale /= change;
        _change = null;
    }
}
