/*
 * Wraps a child in a style that makes the matcher walk it, even if the child is terminal.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegMatchTimePattern(PegPattern child) : PegSingleChildPattern(child, child.Start, PegPatternStyle.MatchTime);
