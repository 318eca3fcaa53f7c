namespace Client.Chat.Patterns;

/// <summary>What captors see once the match is over.</summary>
internal sealed class PegResultCaptorState(string subject, object? processParam) : IReplayState
{
    public PegTextSlice Capture { get; private set; }

    public object? Environment { get; private set; }

    public object? ProcessParam => processParam;

    public int StackDepth => throw OnlyWhileMatching();

    public void SetMatchTimeDynamicPattern(PegPattern placeholder, PegPattern pattern) => throw OnlyWhileMatching();

    public void MoveTo(in PegCaptureRecord record, object? environment)
    {
        Capture = new(subject, record.Start, record.End - record.Start);
        Environment = environment;
    }

    private static PegArgumentException OnlyWhileMatching() => new("only match time captor can call this method");
}
