using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets time run slower or faster for everybody, for some real seconds or until the act ends.</summary>
/// <remarks>Several at once multiply, and each takes back only its own factor.</remarks>
public sealed class SkillActionTimeScale : SkillPerformEvent
{
    private readonly SkillActionTimeScaleData _data;
    private readonly float _factor;
    private float _change; // what time was multiplied by: there is a limit to how fast it can run

    public SkillActionTimeScale(SkillActionTimeScaleData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _factor = data.TimeScale;
        if (_factor > 0f)
            return;
        Log.Warning(FormattableString.Invariant($"an act can't make time run {data.TimeScale} times as fast"));
        _factor = 1f;
    }

    protected override void OnTrigger()
    {
        float scale = Clock.TimeScale;
        Clock.TimeScale = scale * _factor;
        _change = scale > 0f ? Clock.TimeScale / scale : _factor;
        EndAt(StartTime + _data.HoldTime * Clock.TimeScale); // the act's clock runs with the time that changes here
        Log.Info(FormattableString.Invariant($"TimeScale  Trigger{Clock.TimeScale}"));
    }

    protected override void End()
    {
        Log.Info(FormattableString.Invariant($"TimeScale  ResetTime{Clock.TimeScale}  {_change}"));
        Clock.TimeScale /= _change;
    }
}
