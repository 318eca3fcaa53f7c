/*
 * Matches as its child does, with room for a captor of its own.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegCapturePattern(PegPattern child) : PegSingleChildPattern(child, child.Start, PegPatternStyle.Normal);
