namespace Client.Skills.Acts.Records;

/// <summary>Time runs slower or faster for everybody.</summary>
public sealed class SkillActionTimeScaleData() : SkillPerformEventData(PerformEventKind.SkillActionTimeScale)
{
    /// <summary>Seconds.</summary>
    public float HoldTime;

    /// <summary>2 is twice as fast.</summary>
    public float TimeScale = 1f;
}
