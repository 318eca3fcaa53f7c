/*
 * Reads a fixed text, compared by character codes; an empty one matches without reading.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegLiteralPattern(string text) : PegTerminalPattern(text.Length > 0 ? PegStart.Of(text.AsSpan(0, 1)) : PegStart.Anything)
{
    internal override int MatchTerminal(string subject, int position)
        => subject.AsSpan(position).StartsWith(text) ? position + text.Length : -1;
}
