using System.Text;

namespace Engine;

/// <summary>Gets a message, its stack trace (may be empty) and its kind.</summary>
public delegate void LogHandler(string message, string stackTrace, LogKind kind);

/// <summary>The engine log. Callable from any thread.</summary>
public static class Log
{
    private static readonly Lock ConsoleLock = new();

    /// <summary>The handlers that are taking a message now: one that logs doesn't hear itself, but the others do.</summary>
    [ThreadStatic]
    private static List<LogHandler>? _running;

    private static int _errorCount;

    /// <summary>Raised on the main thread, for messages of the main thread only.</summary>
    public static event LogHandler? Received;

    /// <summary>As <see cref="Received"/>, but with the secrets: for those who keep no copy. They hear of a message last.</summary>
    public static event LogHandler? ReceivedWithSecrets;

    /// <summary>Raised on the thread that logs, for every message.</summary>
    public static event LogHandler? ReceivedAnyThread;

    /// <summary>Off: messages reach neither the console nor the events.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Off: the console shows errors only. The events, and with them the log file, still get everything.</summary>
    public static bool ShowsAll { get; set; } = true;

    /// <summary>Errors and exceptions logged so far; decides the program's exit code in automatic runs.</summary>
    public static int ErrorCount => _errorCount;

    public static void Info(string message, object? context = null) => Write(message, "", LogKind.Log, context);

    public static void Warning(string message, object? context = null) => Write(message, "", LogKind.Warning, context);

    public static void Error(string message, object? context = null)
        => Write(message, Environment.StackTrace, LogKind.Error, context);

    public static void Write(LogKind kind, string message) => Secret(kind, message, secret: "");

    public static void Exception(Exception exception, object? context = null)
        => Write($"{exception.GetType().Name}: {exception.Message}", exception.ToString(), LogKind.Exception, context);

    /// <summary>Logs a message that ends with something private, such as the token of a login.</summary>
    /// <remarks>The console and the scripts get it. Whatever copies the log, to a file or to another machine, gets dots for it.</remarks>
    public static void Secret(LogKind kind, string message, string secret)
        => Write(message, kind is LogKind.Error ? Environment.StackTrace : "", kind, context: null, secret);

    private static void Write(string message, string stackTrace, LogKind kind, object? context, string secret = "")
    {
        if (kind is LogKind.Error or LogKind.Exception)
            Interlocked.Increment(ref _errorCount);
        if (!Enabled)
            return;
        if (context is not null)
            message = $"{message} [{context}]";
        WriteConsole(message + secret, stackTrace, kind);
        string masked = secret.Length > 0 ? message + "..." : message;
        Deliver(ReceivedAnyThread, masked, stackTrace, kind);
        if (!MainThread.IsCurrent)
            return;
        Deliver(Received, masked, stackTrace, kind);
        Deliver(ReceivedWithSecrets, message + secret, stackTrace, kind);
    }

    private static void Deliver(LogHandler? handlers, string message, string stackTrace, LogKind kind)
    {
        List<LogHandler> running = _running ??= [];
        foreach (LogHandler handler in Delegate.EnumerateInvocationList(handlers))
        {
            if (running.Contains(handler))
                continue;
            running.Add(handler);
            try
            {
                handler(message, stackTrace, kind);
            }
            catch (Exception error)
            {
                WriteConsole($"a log handler failed: {error.Message}", error.ToString(), LogKind.Exception);
            }
            finally
            {
                running.RemoveAt(running.Count - 1);
            }
        }
    }

    /// <remarks>Writes to the process's own streams, so that a redirected <see cref="Console"/> doesn't get each line twice.</remarks>
    private static void WriteConsole(string message, string stackTrace, LogKind kind)
    {
        if (!ShowsAll && kind is (LogKind.Log or LogKind.Warning))
            return;
        lock (ConsoleLock)
        {
            try
            {
                switch (kind)
                {
                    case LogKind.Log:
                        Terminal.Output.WriteLine(message);
                        break;
                    case LogKind.Exception:
                        Terminal.Errors.WriteLine($"[exception] {message}\n{stackTrace}");
                        break;
                    default:
                        Terminal.Errors.WriteLine($"[{kind.ToString().ToLowerInvariant()}] {message}");
                        break;
                }
            }
            catch (IOException)
            {
                // The terminal is closed, or the disk behind it full: whoever logs something can't help that, and the log file has it, too.
            }
        }
    }

    /// <summary>Opened for the first message.</summary>
    private static class Terminal
    {
        public static readonly StreamWriter Output = Open(Console.OpenStandardOutput()), Errors = Open(Console.OpenStandardError());

        private static StreamWriter Open(Stream stream)
            => new(stream, new UTF8Encoding(encoderShouldEmitUTF8Identifier: false)) { AutoFlush = true };
    }
}
