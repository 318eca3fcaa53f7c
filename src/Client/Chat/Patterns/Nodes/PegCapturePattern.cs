namespace Client.Chat.Patterns.Nodes;

internal sealed class PegCapturePattern(PegPattern child) : PegSingleChildPattern(child);
