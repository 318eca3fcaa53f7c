using System.Net.Sockets;
using System.Text;

namespace Client.Diagnostics;

/// <summary>The connection to a server that collects logs. Callable from any thread.</summary>
internal sealed class RemoteLog
{
    private static readonly TimeSpan ConnectTime = TimeSpan.FromSeconds(5);

    /// <summary>Milliseconds that the game waits for a server that doesn't read.</summary>
    private const int SendTime = 2000;

    private readonly Lock _lock = new();
    private NetworkStream? _stream; // null: the server is gone

    private RemoteLog(NetworkStream stream) => _stream = stream;

    public static RemoteLog Connect(string host, int port)
    {
        TcpClient client = new() { NoDelay = true, SendTimeout = SendTime };
        try
        {
            using CancellationTokenSource tooLate = new(ConnectTime);
            client.ConnectAsync(host, port, tooLate.Token).AsTask().GetAwaiter().GetResult();
            return new(client.GetStream());
        }
        catch
        {
            client.Dispose();
            throw;
        }
    }

    /// <summary>Sends a text at once. When that fails, it was the last one.</summary>
    public void Write(ReadOnlySpan<char> text)
    {
        lock (_lock)
        {
            if (_stream is not { } stream)
                return;
            byte[] bytes = new byte[Encoding.UTF8.GetByteCount(text)];
            Encoding.UTF8.GetBytes(text, bytes);
            try
            {
                stream.Write(bytes);
            }
            catch (IOException error)
            {
                _stream = null;
                stream.Dispose();
                Log.Warning($"ConsoleOutput: the log server is gone: {error.Message}");
            }
        }
    }
}
