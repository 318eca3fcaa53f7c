namespace Client.Chat.Patterns.Matching;

/// <summary>How a pattern went that was tried before: its end, and the records of its captures after one up to another.</summary>
internal readonly record struct PegOutcome(bool Matched, int Position, int CaptureBefore, int LastCapture);
