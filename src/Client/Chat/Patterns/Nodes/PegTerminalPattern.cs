namespace Client.Chat.Patterns.Nodes;

/// <summary>A pattern that reads the text itself.</summary>
internal abstract class PegTerminalPattern(PegStart start) : PegPattern(start, PegPatternStyle.Normal, isTerminal: true);
