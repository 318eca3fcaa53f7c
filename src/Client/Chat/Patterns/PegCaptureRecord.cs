namespace Client.Chat.Patterns;

/// <summary>The beginning or the end of a text that a captor wants to see, or both; each names the whole text.</summary>
/// <remarks>The records of captures inside that text lie between the two.</remarks>
public readonly record struct PegCaptureRecord(ICaptor Captor, PegCaptureEvent Event, int Start, int End);
