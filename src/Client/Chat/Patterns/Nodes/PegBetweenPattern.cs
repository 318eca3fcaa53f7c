namespace Client.Chat.Patterns.Nodes;

internal sealed class PegBetweenPattern(PegPattern child, int min, int max) : PegCompositePattern(min > 0 ? child.Start : PegStart.Anything, child.IsTerminal)
{
    internal override PegPattern ChildAt(int index) => child;

    /// <remarks>One more than allowed is tried, so that a longer row doesn't match.</remarks>
    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => lastMatched && index < max
            ? Continue(index + 1, out matched, out isTail)
            : Finish(!lastMatched && index >= min, out matched, out isTail);
}
