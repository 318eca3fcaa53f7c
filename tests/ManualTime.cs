namespace Tests;

/// <summary>Real time that only passes when a test says so.</summary>
internal sealed class ManualTime : TimeProvider
{
    private double _seconds;

    public void Advance(double seconds) => _seconds += seconds;

    public override long GetTimestamp() => (long)(_seconds * TimestampFrequency);
}
