using System.Diagnostics;

namespace Engine.Web;

/// <summary>Sees to it that a transfer ends: neither silence nor a trickle holds up those who wait for it.</summary>
[NotForScripts]
public sealed class TransferWatch
{
    /// <summary>Bytes per second. A server that stays below this in the long run is as good as silent.</summary>
    private const double LeastSpeed = 1024;

    private readonly long _start = Stopwatch.GetTimestamp();

    /// <summary>How long nothing may come or go before the connection counts as lost.</summary>
    public static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(30);

    /// <summary>How long the next bytes may take.</summary>
    /// <param name="moved">Bytes that have come and gone so far.</param>
    public TimeSpan FindLimit(long moved)
    {
        TimeSpan left = LongestSilence + TimeSpan.FromSeconds(moved / LeastSpeed) - Stopwatch.GetElapsedTime(_start);
        return left < TimeSpan.Zero ? TimeSpan.Zero : left < LongestSilence ? left : LongestSilence;
    }
}
