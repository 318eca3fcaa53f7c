namespace Engine;

/// <summary>The kinds of log messages, with the numbers that log handlers and scripts see.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}
