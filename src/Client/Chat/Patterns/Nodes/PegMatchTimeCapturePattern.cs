namespace Client.Chat.Patterns.Nodes;

internal sealed class PegMatchTimeCapturePattern(PegPattern child) : PegSingleChildPattern(child)
{
    internal override PegPatternStyle Style => PegPatternStyle.MatchTimeCapture;
}
