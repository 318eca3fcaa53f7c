namespace Client.Sdk.Android;

/// <summary>An object of the application around the game, whose methods and fields are known by their names.</summary>
public interface IJavaObject
{
    /// <exception cref="JavaException">It has no such field.</exception>
    object? this[string field] { get; set; }

    /// <summary>Calls a method with texts, 32-bit integers, lists of both, or other objects.</summary>
    /// <exception cref="JavaException">It has no such method, or the method failed.</exception>
    object? Call(string method, params object?[] arguments);
}
