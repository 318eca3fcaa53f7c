namespace Client.Sdk.Android;

/// <summary>Something went wrong in the application around the game, or there is none.</summary>
public sealed class JavaException(string message, Exception? reason = null) : Exception(message, reason);
