namespace Client.Chat.Patterns.Nodes;

/// <summary>A pattern that matches as its only child does, and gives it a meaning by its style.</summary>
internal abstract class PegSingleChildPattern(PegPattern child, PegStart start, PegPatternStyle style)
    : PegCompositePattern(start, child.IsTerminal && style is PegPatternStyle.Normal or PegPatternStyle.Predicate, style)
{
    internal override int FirstChild(out bool isTail)
    {
        isTail = true;
        return 0;
    }

    internal sealed override PegPattern ChildAt(int index) => child;

    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail) => Finish(lastMatched, out matched, out isTail);
}
