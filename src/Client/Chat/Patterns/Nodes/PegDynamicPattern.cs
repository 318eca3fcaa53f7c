namespace Client.Chat.Patterns.Nodes;

/// <summary>Holds the place of a pattern; a match puts that one in before it comes here.</summary>
internal sealed class PegDynamicPattern() : PegCompositePattern(PegStart.Anything, isTerminal: false, PegPatternStyle.Dynamic);
