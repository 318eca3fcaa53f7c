/*
 * Matches as its child does, but its style keeps it from being terminal.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegMatchTimeCapturePattern(PegPattern child) : PegSingleChildPattern(child, child.Start, PegPatternStyle.MatchTimeCapture);
