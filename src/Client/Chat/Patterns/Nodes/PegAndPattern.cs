namespace Client.Chat.Patterns.Nodes;

internal sealed class PegAndPattern(PegPattern child) : PegSingleChildPattern(child)
{
    internal override PegPatternStyle Style => PegPatternStyle.Predicate;
}
