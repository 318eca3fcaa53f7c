namespace Client.Timers;

/// <summary>What the timer services of a world share.</summary>
internal sealed class TimerServices : WorldSystem
{
    /// <summary>The services that belong to an object, for lists of all timers.</summary>
    public Dictionary<TimerService, GameObject> Owners { get; } = [];

    public int LastId { get; set; }

    /// <summary>The timers of all services.</summary>
    public int TotalCount { get; set; }
}
