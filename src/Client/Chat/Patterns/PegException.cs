namespace Client.Chat.Patterns;

/// <summary>A pattern that is used wrongly, or a fault of the matching itself.</summary>
public sealed class PegException(string message) : Exception(message);
