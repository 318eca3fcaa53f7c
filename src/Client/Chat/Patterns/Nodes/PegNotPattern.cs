/*
 * Succeeds where its child fails, and reads nothing.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegNotPattern(PegPattern child) : PegSingleChildPattern(child, PegStart.Anything, PegPatternStyle.Predicate)
{
    /// <summary>
    /// The child's result gets reversed afterwards, so it can't stand for the pattern's own as a
    /// tail.
    /// </summary>
    internal override int FirstChild(out bool isTail)
    {
        isTail = false;
        return 0;
    }

    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail) => Finish(!lastMatched, out matched, out isTail);
}
