/*
 * Holds the text, the current capture and its surroundings while captors run. Replay goes through
 * the records in order and updates Capture and Environment before each call, so a captor must read
 * them during its call. Values from PreProcess wait on a stack until the matching end. What needs
 * a running match throws here unless a subclass overrides it.
 */
namespace Client.Chat.Patterns;

/// <summary>What captors see: here once the match is over, in the matcher also before that.</summary>
internal class PegResultCaptorState(string subject, object? processParam) : ICaptorState
{
    public PegTextSlice Capture { get; private set; } = new(subject, 0, 0);

    /// <summary>
    /// What PreProcess returned for the nearest capture around the current one; null at the
    /// outermost. A field captor looks here for its array of slices.
    /// </summary>
    public object? Environment { get; private set; }

    public object? ProcessParam => processParam;

    public virtual int StackDepth => throw OnlyWhileMatching();

    protected string Subject => subject;

    public virtual void SetMatchTimeDynamicPattern(PegPattern placeholder, PegPattern pattern) => throw OnlyWhileMatching();

    /// <summary>Shows captured texts to their captors.</summary>
    public void Replay(ReadOnlySpan<PegCaptureRecord> records)
    {
        // For a capture inside another, the records are: outer begins, inner with both events,
        // outer ends. The inner one sees the outer's value as Environment; the outer sees null
        // both times.
        Stack<object?> values = [];
        foreach (ref readonly PegCaptureRecord record in records)
        {
            // Only a pure end pops, as only a beginning without its end has pushed.
            object? value = record.Event == PegCaptureEvent.PostProcess ? values.Pop() : null;
            Capture = new(subject, record.Start, record.End - record.Start);
            // Peeked after the pop, so a capture has the same surroundings at its end as at its
            // beginning.
            Environment = values.TryPeek(out object? around) ? around : null;
            if ((record.Event & PegCaptureEvent.PreProcess) != 0)
                value = record.Captor.PreProcess(this);
            if ((record.Event & PegCaptureEvent.PostProcess) != 0)
                record.Captor.PostProcess(this, value);
            else
                values.Push(value);
        }
    }

    private static PegArgumentException OnlyWhileMatching() => new("only match time captor can call this method");
}
