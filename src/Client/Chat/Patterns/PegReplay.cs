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
            state.MoveTo(record, values.TryPeek(out object? around) ? around : null);
            if (record.Event == PegCaptureEvent.PreProcess)
                values.Push(record.Captor.PreProcess(state));
            else
                record.Captor.PostProcess(state, value);
        }
    }
}
