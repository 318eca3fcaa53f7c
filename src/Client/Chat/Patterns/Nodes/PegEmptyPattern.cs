/*
 * Succeeds at any position, even at the end of the text, by giving it back unchanged.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegEmptyPattern : PegTerminalPattern
{
    private PegEmptyPattern() : base(PegStart.Anything) { }

    public static PegEmptyPattern Instance { get; } = new();

    internal override int MatchTerminal(string subject, int position) => position;
}
