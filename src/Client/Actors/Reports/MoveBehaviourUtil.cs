namespace Client.Actors.Reports;

/// <summary>The clock that spaces out the reports of all moves of the player's own actor.</summary>
public static class MoveBehaviourUtil
{
    /// <summary>Seconds from one report to the next.</summary>
    public const float SendInterval = 0.082f;

    private static readonly PerWorld<float> SinceReport = new();

    /// <summary>Seconds since the last report.</summary>
    public static float Elapsed { get => SinceReport.Value; set => SinceReport.Value = value; }

    public static bool IsSendDue() => Elapsed > SendInterval;

    public static ushort GetElapsedMs() => unchecked((ushort)(long)MathF.Ceiling(Elapsed * 1000f));

    public static void ResetSendClock() => Elapsed = 0f;

    /// <summary>Counts a report of these milliseconds; what they were rounded up by stays on the clock.</summary>
    public static void TakeOff(ushort milliseconds) => Elapsed -= milliseconds / 1000f;
}
