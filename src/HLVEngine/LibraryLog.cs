namespace HLVEngine;

/// <summary>Where the library's messages go: to the callbacks that the program installs, on whatever thread they arise.</summary>
public static class LibraryLog
{
    private const int ErrorKind = 0;
    private const int WarningKind = 2;

    private static Action<int, string>? _log;
    private static Action<string>? _exception;

    /// <summary>Installs the receiver of messages: kind (0 error, 1 assert, 2 warning, 3 log, 4 exception) and text.</summary>
    public static void exp_init_EngineLog(Action<int, string>? log) => Volatile.Write(ref _log, log);

    public static void exp_init_EngineException(Action<string>? exception) => Volatile.Write(ref _exception, exception);

    internal static void Error(string text) => Volatile.Read(ref _log)?.Invoke(ErrorKind, text);

    internal static void Warning(string text) => Volatile.Read(ref _log)?.Invoke(WarningKind, text);

    internal static void Exception(Exception error) => Volatile.Read(ref _exception)?.Invoke(error.ToString());
}
