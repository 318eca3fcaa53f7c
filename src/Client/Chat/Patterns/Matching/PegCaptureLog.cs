using System.Runtime.InteropServices;

namespace Client.Chat.Patterns.Matching;

/// <summary>The captures made so far. Nothing is ever erased: to take captures back, the log goes on from an older record.</summary>
/// <remarks>So what a failed attempt has captured can be taken up again by one that comes to the same place.</remarks>
internal sealed class PegCaptureLog(int capacity)
{
    /// <summary>The number before the first record.</summary>
    private const int None = -1;

    private readonly List<Entry> _entries = new(capacity);

    /// <summary>The newest record that counts. Setting it takes back what came later.</summary>
    public int Last { get; set; } = None;

    /// <summary>Adds the beginning of a text, and gives its number for <see cref="Complete"/>.</summary>
    public int Begin(ICaptor captor, int start) => Add(new() { Captor = captor, Event = PegCaptureEvent.PreProcess, Start = start });

    /// <summary>Adds a text without others inside.</summary>
    public void AddWhole(ICaptor captor, int start, int end) => Add(new()
    {
        Captor = captor,
        Event = PegCaptureEvent.PreProcess | PegCaptureEvent.PostProcess,
        Start = start,
        End = end,
    });

    /// <summary>Adds the end of a text.</summary>
    public void Complete(int begun, int end)
    {
        ref Entry entry = ref CollectionsMarshal.AsSpan(_entries)[begun];
        entry.End = end;
        Add(entry with { Event = PegCaptureEvent.PostProcess });
    }

    /// <summary>Adds the records after one up to another, which were taken back.</summary>
    public void AddAgain(int after, int last)
    {
        if (after != last)
            Add(new() { Start = after, End = last });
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
                if (entry.Captor is null)
                {
                    rest.Push(part);
                    part = (entry.End, entry.Start);
                    continue;
                }
                records.Add(new(entry.Captor, entry.Event, entry.Start, entry.End));
            }
        }
        records.Reverse();
        return records;
    }

    private int Add(Entry entry)
    {
        entry.Previous = Last;
        _entries.Add(entry);
        return Last = _entries.Count - 1;
    }

    private struct Entry
    {
        /// <summary>None: the entry stands for those after <see cref="Start"/> up to <see cref="End"/>.</summary>
        public ICaptor? Captor;

        public PegCaptureEvent Event;

        public int Start, End;

        /// <summary>The entry before this one, for those that count.</summary>
        public int Previous;
    }
}
