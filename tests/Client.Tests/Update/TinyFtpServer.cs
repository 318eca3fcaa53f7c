/*
 * Plays an FTP server on two loopback ports: commands are answered on one, and the file's bytes
 * travel over the other. The constructor starts both listeners and a background thread, which
 * accepts a single control client and answers its lines in turn until that connection ends or
 * fails. Dispose stops the listeners.
 */
using System.Net;
using System.Net.Sockets;

namespace Client.Tests.Update;

/// <summary>Sends one file to one client by the file transfer protocol.</summary>
internal sealed class TinyFtpServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, so the real number is known only once the listener
    /// has started.
    /// </summary>
    private readonly TcpListener _control = new(IPAddress.Loopback, port: 0);
    private readonly TcpListener _data = new(IPAddress.Loopback, port: 0);

    public TinyFtpServer(byte[] content)
    {
        _control.Start();
        _data.Start();
        new Thread(() =>
        {
            try
            {
                Serve(content);
            }
            catch (Exception error) when (error is IOException or SocketException)
            {
                // The client or the test is over.
            }
        }) { IsBackground = true }.Start();
    }

    /// <summary>Whether it greets the client for ever.</summary>
    public bool IsTalkative { get; init; }

    public string Url => $"ftp://127.0.0.1:{PortOf(_control)}/file.bin";

    public void Dispose()
    {
        _control.Stop();
        _data.Stop();
    }

    private static int PortOf(TcpListener listener) => ((IPEndPoint)listener.LocalEndpoint).Port;

    private void Serve(byte[] content)
    {
        using TcpClient client = _control.AcceptTcpClient();
        using StreamReader reader = new(client.GetStream());
        using StreamWriter writer = new(client.GetStream()) { AutoFlush = true, NewLine = "\r\n" };
        // The dash in "220-" says that more of the reply follows, so the client waits on. The loop
        // ends only when a write fails.
        for (; IsTalkative; Thread.Sleep(10))
            writer.WriteLine("220-welcome");
        writer.WriteLine("220 ready");
        while (reader.ReadLine() is { } line)
        {
            switch (line.Split(' ')[0].ToUpperInvariant())
            {
                case "USER":
                    writer.WriteLine("331 password");
                    break;
                case "PASS":
                    writer.WriteLine("230 welcome");
                    break;
                case "PWD":
                    writer.WriteLine("257 \"/\"");
                    break;
                case "PASV":
                    // The port goes out as two bytes: 50000 becomes 195,80, since 195 * 256 + 80 =
                    // 50000.
                    writer.WriteLine($"227 Entering Passive Mode (127,0,0,1,{PortOf(_data) / 256},{PortOf(_data) % 256})");
                    break;
                case "RETR":
                    writer.WriteLine($"150 sending ({content.Length} bytes)");
                    // Closing the data connection is what tells the client that the file is
                    // complete, so it comes before the 226.
                    using (TcpClient data = _data.AcceptTcpClient())
                        data.GetStream().Write(content);
                    writer.WriteLine("226 done");
                    break;
                default:
                    writer.WriteLine("200 fine");
                    break;
            }
        }
    }
}
