namespace Client.Chat.Patterns.Nodes;

/// <summary>Tries patterns one after the other.</summary>
/// <param name="patterns">At least one.</param>
/// <param name="start">What the whole begins with.</param>
/// <param name="isSequence">Whether it goes on as long as they match; else until one does.</param>
internal abstract class PegListPattern(PegPattern[] patterns, PegStart start, bool isSequence)
    : PegCompositePattern(start, patterns.All(pattern => pattern.IsTerminal))
{
    internal sealed override int FirstChild(out bool isTail)
    {
        isTail = patterns.Length == 1;
        return 0;
    }

    internal sealed override PegPattern ChildAt(int index) => patterns[index];

    internal sealed override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => lastMatched == isSequence && index + 1 < patterns.Length
            ? Continue(index + 1, out matched, out isTail, asTail: index + 2 >= patterns.Length)
            : Finish(lastMatched, out matched, out isTail);
}
