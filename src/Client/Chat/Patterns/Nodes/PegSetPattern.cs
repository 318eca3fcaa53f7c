/*
 * Reads one character if it occurs in a given string; an empty string matches nothing.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegSetPattern(string chars) : PegTerminalPattern(PegStart.Of(chars))
{
    internal override int MatchTerminal(string subject, int position)
        => position < subject.Length && chars.Contains(subject[position]) ? position + 1 : -1;
}
