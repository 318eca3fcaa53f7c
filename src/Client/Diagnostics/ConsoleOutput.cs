using System.Globalization;
using System.Net.Sockets;

namespace Client.Diagnostics;

/// <summary>Copies the log, and what else the program writes to its console, to a server that collects logs.</summary>
public static class ConsoleOutput
{
    private static RemoteLog? _remote;

    /// <summary>Connects, and copies from then on until the program ends. A server that can't be reached costs a warning.</summary>
    /// <param name="address">As host:port; empty: the option had no value.</param>
    /// <exception cref="FormatException">The address isn't of that form.</exception>
    public static void Initialize(string address)
    {
        if (_remote is not null)
            return;
        Log.Info("ConsoleOutput: Initializing");
        if (address == "")
        {
            Log.Warning("ConsoleOutput: Try to initialize, but --consoleoutput not given in command line");
            return;
        }
        string[] parts = address.Split(':');
        if (parts.Length != 2 || !ushort.TryParse(parts[1], NumberStyles.None, null, out ushort port))
            throw new FormatException("ConsoleOutput: address is invalid: " + address);
        Log.Info($"ConsoleOutput: connecting to {parts[0]}:{port}");
        try
        {
            _remote = RemoteLog.Connect(parts[0], port);
        }
        catch (Exception error) when (error is SocketException or IOException or OperationCanceledException or ArgumentException)
        {
            Log.Warning("ConsoleOutput: failed to connect remote log server: " + error.Message);
            return;
        }
        Console.SetOut(new MirroredConsole(Console.Out, _remote));
        Console.SetError(new MirroredConsole(Console.Error, _remote));
        Log.ReceivedAnyThread += OnLogMessage;
    }

    /// <summary>Sends a message of the log, which has its own way to the console.</summary>
    public static void OnLogMessage(string message, string stackTrace, LogKind kind)
    {
        string prefix = kind switch
        {
            LogKind.Error or LogKind.Assert or LogKind.Exception => "[error]",
            LogKind.Warning => "[warning]",
            _ => "[log]",
        };
        _remote?.Write(kind == LogKind.Log ? $"{prefix} {message}\n" : $"{prefix} {message}\n{stackTrace}\n");
    }
}
