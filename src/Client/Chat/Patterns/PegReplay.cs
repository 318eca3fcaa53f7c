/*
 * Runs through the records in order and calls the captors, moving the state to each record first.
 * A stack carries what PreProcess returned to the PostProcess of the same capture, so beginnings
 * and ends have to nest.
 */
namespace Client.Chat.Patterns;

/// <summary>Shows captured texts to their captors.</summary>
internal static class PegReplay
{
    public static void Run(ReadOnlySpan<PegCaptureRecord> records, IReplayState state)
    {
        Stack<object?> values = [];
        foreach (ref readonly PegCaptureRecord record in records)
        {
            object? value = record.Event == PegCaptureEvent.PostProcess ? values.Pop() : null;
            // The pop comes first, so that an end sees the value of the capture around it and not
            // its own.
            state.MoveTo(record, values.TryPeek(out object? around) ? around : null);
            if ((record.Event & PegCaptureEvent.PreProcess) != 0)
                value = record.Captor.PreProcess(state);
            // A record with both events hands its value straight on and leaves the stack alone.
            if ((record.Event & PegCaptureEvent.PostProcess) != 0)
                record.Captor.PostProcess(state, value);
            else
                values.Push(value);
        }
    }
}
