using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets a blow be felt: everything in the act stands still for a moment.</summary>
public sealed class PerformCallback(PerformCallbackData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private float _goOnTime; // on the act's clock

    /// <summary>Seconds.</summary>
    public float Duration => data.Duration;

    protected override void OnTrigger()
    {
        _goOnTime = CurrentTime + Duration;
        Callback?.Invoke(new PerformEventArg(Paused: true));
    }

    protected override void Continue()
    {
        if (CurrentTime < _goOnTime)
            return;
        IsShowing = false;
        Callback?.Invoke(new PerformEventArg(Paused: false));
    }
}
