/*
 * Stands in a grammar for a rule that is set later, and then matches as that rule does.
 */
namespace Client.Chat.Patterns.Nodes;

/// <summary>
/// The target isn't known at construction, so the start must admit anything and the pattern can't
/// count as terminal.
/// </summary>
internal sealed class PegProxyPattern() : PegCompositePattern(PegStart.Anything, isTerminal: false), IPatternProxy
{
    public PegPattern? To { get; set; }

    public PegPattern From => this;

    internal override int FirstChild(out bool isTail)
    {
        // FirstChild comes before ChildAt, which relies on this check.
        if (To is null)
            throw new PegArgumentException("can not use before set value");
        isTail = true;
        return 0;
    }

    internal override PegPattern ChildAt(int index) => To!;

    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail) => Finish(lastMatched, out matched, out isTail);
}
