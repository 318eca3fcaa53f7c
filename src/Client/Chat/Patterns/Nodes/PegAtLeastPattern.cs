/*
 * Repeats its child until it fails, then asks whether that was often enough.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegAtLeastPattern(PegPattern child, int min) : PegCompositePattern(min > 0 ? child.Start : PegStart.Anything, isTerminal: false)
{
    public int Min => min;

    internal override PegPattern ChildAt(int index) => child;

    /// <summary>
    /// The index of the failed try equals the number of matches: with a min of 2, failing at index
    /// 1 is too early.
    /// </summary>
    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => lastMatched ? Continue(index + 1, out matched, out isTail) : Finish(index >= min, out matched, out isTail);
}
