namespace Client.Chat.Patterns.Nodes;

/// <summary>A pattern made of others.</summary>
internal abstract class PegCompositePattern : PegPattern
{
    internal override PegPatternStyle Style => PegPatternStyle.Normal;

    internal sealed override bool IsTerminal => false;

    internal sealed override int MatchTerminal(string subject, int position) => throw new PegException("should not call this function");

    internal override int FirstChild(out bool isTail)
    {
        isTail = false;
        return 0;
    }

    /// <summary>The pattern is finished.</summary>
    protected static int Finish(bool result, out bool matched, out bool isTail)
    {
        (matched, isTail) = (result, false);
        return -1;
    }

    protected static int Continue(int index, out bool matched, out bool isTail, bool asTail = false)
    {
        (matched, isTail) = (true, asTail);
        return index;
    }
}
