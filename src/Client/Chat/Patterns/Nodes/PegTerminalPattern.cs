namespace Client.Chat.Patterns.Nodes;

/// <summary>A pattern that reads the text itself.</summary>
internal abstract class PegTerminalPattern(PegStart start) : PegPattern(start, PegPatternStyle.Normal, isTerminal: true)
{
    internal sealed override int FirstChild(out bool isTail) => throw HasNoChildren();

    internal sealed override PegPattern ChildAt(int index) => throw HasNoChildren();

    internal sealed override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail) => throw HasNoChildren();

    private static PegException HasNoChildren() => new("should not call this function");
}
