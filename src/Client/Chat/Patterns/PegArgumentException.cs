namespace Client.Chat.Patterns;

/// <summary>A wrong argument for a pattern.</summary>
public sealed class PegArgumentException(string message) : Exception(message);
