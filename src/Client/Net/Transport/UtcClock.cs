namespace Client.Net.Transport;

/// <summary>Whole seconds of world time, and how many have passed since a start.</summary>
public sealed class UtcClock
{
    private long _start = GetTime();

    /// <summary>Seconds since 1970.</summary>
    public static long GetTime() => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public void Reset() => _start = GetTime();

    public long Elapsed() => GetTime() - _start;
}
