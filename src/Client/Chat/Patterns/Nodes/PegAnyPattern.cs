namespace Client.Chat.Patterns.Nodes;

internal sealed class PegAnyPattern(int count) : PegTerminalPattern
{
    internal override int MatchTerminal(string subject, int position) => count <= subject.Length - position ? position + count : -1;
}
