using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets a blow be felt: everything in the act stands still for a moment.</summary>
public sealed class PerformCallback(PerformCallbackData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    /// <summary>Seconds.</summary>
    public float Duration => data.Duration;

    protected override void OnTrigger()
    {
        EndAfter(Duration);
        Callback?.Invoke(new PerformEventArg(Paused: true));
    }

    protected override void End() => Callback?.Invoke(new PerformEventArg(Paused: false));
}
