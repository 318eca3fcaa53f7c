namespace Client.Chat.Patterns.Nodes;

internal sealed class PegMatchTimePattern(PegPattern child) : PegSingleChildPattern(child)
{
    internal override PegPatternStyle Style => PegPatternStyle.MatchTime;
}
