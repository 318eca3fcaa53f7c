namespace Client.Lua;

/// <summary>An error of the script side. Thrown inside a function that a script called, it becomes a Lua error.</summary>
public sealed class LuaException(string message) : Exception(message)
{
    /// <summary>Whether the script gets the message alone, without a traceback.</summary>
    public bool IsPlain { get; init; }
}
