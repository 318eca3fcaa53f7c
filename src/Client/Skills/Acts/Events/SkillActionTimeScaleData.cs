namespace Client.Skills.Acts.Events;

/// <summary>Time runs slower or faster for everybody.</summary>
public sealed class SkillActionTimeScaleData : SkillPerformEventData
{
    /// <summary>Seconds.</summary>
    public float HoldTime;

    /// <summary>2 is twice as fast.</summary>
    public float TimeScale = 1f;
}
