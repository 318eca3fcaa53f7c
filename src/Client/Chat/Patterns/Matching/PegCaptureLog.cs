using System.Runtime.InteropServices;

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
        _entries.Add(new() { Record = new(captor, kind, start, end), Previous = Last });
        return Last = _entries.Count - 1;
    }

    /// <summary>Adds the records after one up to another, which were taken back.</summary>
    public void AddAgain(int after, int last)
    {
        if (after == last)
            return;
        _entries.Add(new() { Previous = Last, After = after, Again = last });
        Last = _entries.Count - 1;
    }

    /// <summary>Notes where a captured text ends.</summary>
    public void Complete(int index, int end)
    {
        ref PegCaptureRecord begun = ref CollectionsMarshal.AsSpan(_entries)[index].Record;
        begun = begun with { End = end };
        Add(begun.Captor, PegCaptureEvent.PostProcess, begun.Start, end);
    }

    public List<PegCaptureRecord> ToList()
    {
        List<PegCaptureRecord> records = new(_entries.Count);
        Stack<(int At, int Stop)> rest = [];
        rest.Push((Last, None));
        while (rest.TryPop(out (int At, int Stop) part))
        {
            while (part.At != part.Stop)
            {
                ref readonly Entry entry = ref CollectionsMarshal.AsSpan(_entries)[part.At];
                part.At = entry.Previous;
                if (entry.Record.Captor is not null)
                {
                    records.Add(entry.Record);
                    continue;
                }
                rest.Push(part);
                part = (entry.Again, entry.After);
            }
        }
        records.Reverse();
        return records;
    }

    private struct Entry
    {
        /// <summary>Empty for an entry that stands for others.</summary>
        public PegCaptureRecord Record;

        public int Previous, After, Again;
    }
}
