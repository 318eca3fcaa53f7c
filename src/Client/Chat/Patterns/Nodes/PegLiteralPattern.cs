namespace Client.Chat.Patterns.Nodes;

internal sealed class PegLiteralPattern(string text) : PegTerminalPattern
{
    internal override int MatchTerminal(string subject, int position)
        => subject.AsSpan(position).StartsWith(text) ? position + text.Length : -1;
}
