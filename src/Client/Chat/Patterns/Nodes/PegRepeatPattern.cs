/*
 * Reads its child a fixed number of times, and fails at the first miss.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegRepeatPattern(PegPattern child, int count) : PegCompositePattern(child.Start, child.IsTerminal)
{
    internal override PegPattern ChildAt(int index) => child;

    /// <summary>
    /// With a count of 3, the match at index 2 finishes it without a fourth try.
    /// </summary>
    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => lastMatched && index + 1 != count ? Continue(index + 1, out matched, out isTail) : Finish(lastMatched, out matched, out isTail);
}
