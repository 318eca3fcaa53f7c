using System.ComponentModel;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Client.App;
using Client.Net.Protocols;
using Engine;

namespace Desktop;

/// <summary>The server that runs beside the game, for its folder of saved data, and ends with it.</summary>
/// <remarks>Its standard input tells it when that is, however the game ends.</remarks>
internal sealed class LocalServer : IDisposable
{
    private const string PortLine = "players connect to port ";

    /// <summary>Milliseconds that the server gets to write what it has been told last.</summary>
    private const int Patience = 3000;

    private readonly Process _process;
    private readonly string? _webAddress;

    private LocalServer(Process process, string? webAddress) => (_process, _webAddress) = (process, webAddress);

    /// <param name="program">The server's program.</param>
    /// <param name="hasWeb">Whether it also publishes new versions.</param>
    /// <returns>None when it can't be started.</returns>
    public static LocalServer? Start(string program, bool hasWeb)
    {
        List<string> arguments = ["--port", "0", "--ends-with-input", "--data", ServerIdentity.FolderBesideGame];
        int webPort = hasWeb ? FindFreePort() : 0;
        if (hasWeb)
            arguments.AddRange(["--web", Path.Join(AppContext.BaseDirectory, "web"), "--web-port", $"{webPort}"]);
        try
        {
            Process process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
            return new(process, hasWeb ? $"{IPAddress.Loopback}:{webPort}" : null);
        }
        catch (Win32Exception error)
        {
            Log.Warning($"{program} can't be started, so one plays alone: {error.Message}");
            return null;
        }
    }

    /// <summary>Tells the running world where the server is, now and whenever that changes.</summary>
    public void Announce()
    {
        if (_webAddress is not null)
            EntryPoint.UpdateFrom(_webAddress);
        new Thread(ReadNews) { IsBackground = true, Name = "local server" }.Start();
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        _process.WaitForExit(Patience);
        _process.Dispose();
    }

    private void ReadNews()
    {
        while (_process.StandardOutput.ReadLine() is { } line)
        {
            Log.Info($"server: {line}");
            if (line.StartsWith(PortLine, StringComparison.Ordinal) && int.TryParse(line[PortLine.Length..], out int port))
                MainThread.Post(() => EntryPoint.ConnectTo(port));
        }
    }

    /// <remarks>The web server can't look for one itself, and the game needs its address at once.</remarks>
    private static int FindFreePort()
    {
        using TcpListener listener = new(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
