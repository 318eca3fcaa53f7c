using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets time run slower or faster for everybody, for some real seconds or until the act ends.</summary>
/// <remarks>Several at once multiply, and each takes back only its own factor.</remarks>
public sealed class SkillActionTimeScale(SkillActionTimeScaleData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly float _factor = Check(data.TimeScale);
    private float _change; // what time was multiplied by: there is a limit to how fast it can run

    protected override void OnTrigger()
    {
        float scale = Clock.TimeScale;
        Clock.TimeScale = scale * _factor;
        _change = scale > 0f ? Clock.TimeScale / scale : _factor;
        EndAt(StartTime + data.HoldTime * Clock.TimeScale); // the act's clock runs with the time that changes here
        Log.Info(FormattableString.Invariant($"TimeScale  Trigger{Clock.TimeScale}"));
    }

    protected override void End()
    {
        Log.Info(FormattableString.Invariant($"TimeScale  ResetTime{Clock.TimeScale}  {_change}"));
        Clock.TimeScale /= _change;
    }

    private static float Check(float factor)
    {
        if (factor > 0f)
            return factor;
        Log.Warning(FormattableString.Invariant($"an act can't make time run {factor} times as fast"));
        return 1f;
    }
}
