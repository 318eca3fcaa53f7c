namespace Client.Chat.Patterns.Matching;

/// <summary>Memoises what rows and rules gave at each position, so that the time is linear (packrat parsing).</summary>
/// <remarks>
/// A grammar that tries one reading after the other could else take a time that doubles with each bracket that a player
/// types; this way it grows as the text does.
/// </remarks>
internal sealed class PegMemory(int textLength)
{
    private readonly List<Entry> _entries = [];
    private readonly List<Run> _runs = [default]; // number 0 stands for none

    /// <summary>
    /// Finds what came of a pattern at a position. When it wasn't there yet, it counts from now on as passed by a run, which
    /// gets its number here unless it has one.
    /// </summary>
    public bool TryRecall(PegPattern pattern, bool isLookingAhead, int position, int capture, ref int run, out PegOutcome outcome)
    {
        ref Visit visit = ref Visits(pattern, isLookingAhead)[position];
        if (visit.Run == 0)
        {
            if (run == 0)
            {
                run = _runs.Count;
                _runs.Add(default);
            }
            visit = new(run, capture);
            outcome = default;
            return false;
        }
        Run passed = _runs[visit.Run];
        if (!passed.IsOver)
            throw new PegException("a pattern reaches itself before it reads anything");
        outcome = new(passed.Matched, passed.Position, visit.Capture, passed.Capture);
        return true;
    }

    /// <summary>Notes how a run has ended, for all places that it passed.</summary>
    public void End(int run, bool matched, int position, int capture) => _runs[run] = new(true, matched, position, capture);

    private Visit[] Visits(PegPattern pattern, bool isLookingAhead)
    {
        foreach (Entry entry in _entries)
        {
            if (entry.Pattern == pattern && entry.IsLookingAhead == isLookingAhead)
                return entry.Visits;
        }
        _entries.Add(new(pattern, isLookingAhead, new Visit[textLength + 1]));
        return _entries[^1].Visits;
    }

    private readonly record struct Entry(PegPattern Pattern, bool IsLookingAhead, Visit[] Visits);

    private readonly record struct Visit(int Run, int Capture);

    private readonly record struct Run(bool IsOver, bool Matched, int Position, int Capture);
}
