/*
 * Tests its child at a position without moving past what that reads.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegAndPattern(PegPattern child) : PegSingleChildPattern(child, PegStart.Anything, PegPatternStyle.Predicate);
