namespace Client.Chat.Patterns.Nodes;

/// <summary>Holds the place of a pattern; a match puts that one in before it comes here.</summary>
internal sealed class PegDynamicPattern() : PegCompositePattern(PegStart.Anything, isTerminal: false, PegPatternStyle.Dynamic)
{
    internal override int FirstChild(out bool isTail) => throw HasNoChildren();

    internal override PegPattern ChildAt(int index) => throw HasNoChildren();

    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail) => throw HasNoChildren();

    private static PegException HasNoChildren() => new("should not call this method on Dynamic style pattern");
}
