using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets a blow be felt: everything in the act stands still for a moment.</summary>
public sealed class PerformCallback(SkillPerformDataC data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private float? _endTime; // none: nothing stands still

    /// <summary>Seconds.</summary>
    public float Duration => data.Duration;

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (localTime < (_endTime ?? float.PositiveInfinity))
            return;
        _endTime = null;
        Callback?.Invoke(new PerformEventArg(paused: false));
    }

    public override void OnTrigger()
    {
        _endTime = CurrentTime + Duration;
        Callback?.Invoke(new PerformEventArg(paused: true));
    }

    public override void Stop()
    {
        base.Stop();
        _endTime = null;
    }
}
