/*
 * Reads a fixed number of characters, or fails when fewer are left.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegAnyPattern(int count) : PegTerminalPattern(count > 0 ? PegStart.AnyCharacter : PegStart.Anything)
{
    /// <summary>
    /// Subtracting first keeps a huge count from overflowing.
    /// </summary>
    internal override int MatchTerminal(string subject, int position) => count <= subject.Length - position ? position + count : -1;
}
