/*
 * Reads one character between two bounds, both included; with from above to, nothing matches.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegRangePattern(char from, char to) : PegTerminalPattern(PegStart.Range(from, to))
{
    internal override int MatchTerminal(string subject, int position)
        => position < subject.Length && subject[position] >= from && subject[position] <= to ? position + 1 : -1;
}
