using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Diagnostics;

/// <summary>Takes the calls of a test tool on this machine.</summary>
/// <remarks>
/// The tool connects to <see cref="Testrel.Port"/> and sends lines "name text" in UTF-8. Each gets a line in answer,
/// after the function has run on the main thread.
/// </remarks>
public sealed class TestrelAgent : ScriptComponent
{
    /// <summary>Loopback only: whoever gets in steers the game.</summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, Testrel.Port);

    private readonly CancellationTokenSource _end = new();

    internal IPEndPoint Address => (IPEndPoint)_listener.LocalEndpoint;

    public override void OnCreate()
    {
        try
        {
            _listener.Start();
        }
        catch (SocketException error)
        {
            Log.Warning($"no test tool can connect to port {Testrel.Port}: {error.Message}");
            return;
        }
        Log.Info($"test tools can connect to {Address}");
        _ = Task.Run(Accept);
    }

    public override void OnDestroy()
    {
        _end.Cancel();
        _listener.Stop();
    }

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                TcpClient tool = await _listener.AcceptTcpClientAsync(_end.Token);
                _ = Task.Run(() => Serve(tool));
            }
        }
        catch (Exception error) when (error is OperationCanceledException or SocketException or ObjectDisposedException)
        {
            if (!_end.IsCancellationRequested)
                Log.Warning($"no further test tool can connect: {error.Message}");
        }
    }

    private async Task Serve(TcpClient tool)
    {
        using (tool)
        {
            try
            {
                using StreamReader reader = new(tool.GetStream(), Encoding.UTF8);
                while (await reader.ReadLineAsync(_end.Token) is { } line)
                    await tool.GetStream().WriteAsync(Encoding.UTF8.GetBytes(await Call(line) + "\n"), _end.Token);
            }
            catch (Exception error) when (error is OperationCanceledException or IOException)
            {
                if (!_end.IsCancellationRequested)
                    Log.Info($"a test tool has left: {error.Message}");
            }
        }
    }

    private Task<string> Call(string line)
    {
        string[] parts = line.Split(' ', 2);
        TaskCompletionSource<string> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        MainThread.Post(() => answer.SetResult(Testrel.Call(parts[0], parts.ElementAtOrDefault(1) ?? "")));
        return answer.Task.WaitAsync(_end.Token);
    }
}
