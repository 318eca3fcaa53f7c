namespace Client.Chat.Patterns.Matching;

/// <summary>A pattern being matched that treats the captures inside it in its own way, and where it began.</summary>
internal readonly record struct PegCaptureStatus(PegPatternStyle Style, int Position);
