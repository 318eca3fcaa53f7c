namespace Client.Chat.Patterns.Matching;

/// <summary>The captures made so far. Nothing is ever erased: to take captures back, the log goes on from an older record.</summary>
/// <remarks>So what a failed attempt has captured can be taken up again by one that comes to the same place.</remarks>
internal sealed class PegCaptureLog
{
    /// <summary>The number before the first record.</summary>
    private const int None = -1;

    private readonly List<Entry> _entries = [];

    /// <summary>The newest record that counts. Setting it takes back what came later.</summary>
    public int Last { get; set; } = None;

    public int Add(ICaptor captor, PegCaptureEvent kind, int start, int end)
    {
        _entries.Add(new(new(captor, kind, start, end), Last, None, None));
        return Last = _entries.Count - 1;
    }

    /// <summary>Adds the records after one up to another, which were taken back.</summary>
    public void AddAgain(int after, int last)
    {
        if (after == last)
            return;
        _entries.Add(new(default, Last, after, last));
        Last = _entries.Count - 1;
    }

    /// <summary>Notes where a captured text ends.</summary>
    public void Complete(int index, int end)
    {
        Entry entry = _entries[index];
        _entries[index] = entry with { Record = entry.Record with { End = end } };
        Add(entry.Record.Captor, PegCaptureEvent.PostProcess, entry.Record.Start, end);
    }

    public PegCaptureRecord[] ToArray()
    {
        List<PegCaptureRecord> records = [];
        Stack<(int At, int Stop)> rest = [];
        rest.Push((Last, None));
        while (rest.TryPop(out (int At, int Stop) part))
        {
            while (part.At != part.Stop)
            {
                Entry entry = _entries[part.At];
                part.At = entry.Previous;
                if (entry.LastAgain == None)
                {
                    records.Add(entry.Record);
                    continue;
                }
                rest.Push(part);
                part = (entry.LastAgain, entry.AfterAgain);
            }
        }
        records.Reverse();
        return [.. records];
    }

    private readonly record struct Entry(PegCaptureRecord Record, int Previous, int AfterAgain, int LastAgain);
}
