namespace Client.Tests;

/// <summary>Real time that passes with the frames, so that nobody has to wait for it.</summary>
internal sealed class FrameTime : TimeProvider
{
    public override long GetTimestamp() => (long)((double)Clock.UnscaledTime * TimestampFrequency);
}
