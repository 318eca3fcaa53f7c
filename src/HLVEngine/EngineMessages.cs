namespace HLVEngine;

/// <summary>Where the library's modules report what happens to them. They may do so on any thread.</summary>
public static class EngineMessages
{
    private static Action<int, string>? _log;
    private static Action<string>? _exception;

    /// <summary>Names the function that gets log messages with their kind: 0 error, 1 assert, 2 warning, 3 log, 4 exception.</summary>
    public static void exp_init_EngineLog(Action<int, string> log) => _log = log;

    public static void exp_init_EngineException(Action<string> exception) => _exception = exception;

    internal static void Error(string text) => _log?.Invoke(0, text);

    internal static void Warning(string text) => _log?.Invoke(2, text);

    internal static void Exception(Exception error) => _exception?.Invoke(error.ToString());
}
