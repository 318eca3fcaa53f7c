namespace Client.Chat.Patterns.Nodes;

internal sealed class PegSequenceList(PegPattern[] patterns)
    : PegCompositePattern(patterns.Select(pattern => pattern.Start).Aggregate((start, next) => start.Then(next)), patterns.All(pattern => pattern.IsTerminal))
{
    internal override int FirstChild(out bool isTail)
    {
        isTail = patterns.Length == 1;
        return 0;
    }

    internal override PegPattern ChildAt(int index) => patterns[index];

    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => lastMatched && index + 1 < patterns.Length
            ? Continue(index + 1, out matched, out isTail, asTail: index + 2 >= patterns.Length)
            : Finish(lastMatched, out matched, out isTail);
}
