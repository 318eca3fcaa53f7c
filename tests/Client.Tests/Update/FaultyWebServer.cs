using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Tests.Update;

/// <summary>A web server on this machine that serves one file, with the faults of the real ones.</summary>
internal sealed class FaultyWebServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, port: 0);

    public FaultyWebServer()
    {
        _listener.Start();
        new Thread(Serve) { IsBackground = true }.Start();
    }

    public string Url => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/file.bin";

    public byte[] Content { get; set; } = [];

    /// <summary>Bytes before the content that the file has too, and that nobody asks for.</summary>
    public long Omitted { get; set; }

    public string? LastModified { get; set; } = "Tue, 01 Dec 2026 10:00:00 GMT";

    public string? Tag { get; set; }

    public string Status { get; set; } = "200 OK";

    public bool SendsLength { get; set; } = true;

    /// <summary>Sends the body as a piece that tells its own length, so that its end is known without one for the whole.</summary>
    public bool SendsPieces { get; set; }

    public bool KnowsRanges { get; set; } = true;

    /// <summary>Whether it answers requests for a part with an error.</summary>
    public bool RefusesRanges { get; set; }

    /// <summary>Whether it says which bytes a part consists of.</summary>
    public bool NamesRanges { get; set; } = true;

    /// <summary>Body bytes after which it hangs up.</summary>
    public int? CutAfter { get; set; }

    /// <summary>Body bytes after which it sends nothing more but stays connected.</summary>
    public int? StallAfter { get; set; }

    /// <summary>Bytes that it promises beyond what it has.</summary>
    public int LengthLie { get; set; }

    /// <summary>Repeats the body for as long as the client listens.</summary>
    public bool IsEndless { get; set; }

    /// <summary>Runs before each answer, with the number of the request.</summary>
    public Action<int>? OnRequest { get; set; }

    /// <summary>The "Range" headers so far; empty texts for requests without one.</summary>
    public List<string> Ranges { get; } = [];

    public void Dispose() => _listener.Stop();

    private void Serve()
    {
        try
        {
            while (true)
            {
                using TcpClient client = _listener.AcceptTcpClient();
                try
                {
                    Answer(client.GetStream());
                }
                catch (IOException)
                {
                    // The client has what it wants, or has given up.
                }
            }
        }
        catch (Exception error) when (error is SocketException or InvalidOperationException)
        {
            // The test is over.
        }
    }

    private void Answer(NetworkStream stream)
    {
        Dictionary<string, string> headers = ReadHeaders(stream);
        Ranges.Add(headers.GetValueOrDefault("Range", ""));
        OnRequest?.Invoke(Ranges.Count);
        long start = 0, length = Omitted + Content.Length + LengthLie;
        bool isSame = !headers.TryGetValue("If-Range", out string? proof) || (proof == LastModified && DateTime.TryParseExact(proof, "r", null, default, out _)) || proof == Tag;
        if (KnowsRanges && isSame && headers.TryGetValue("Range", out string? range))
            start = long.Parse(range["bytes=".Length..^1]);
        if (RefusesRanges && headers.ContainsKey("Range"))
        {
            stream.Write("HTTP/1.1 416 Range Not Satisfiable\r\nConnection: close\r\nContent-Length: 2\r\n\r\nno"u8);
            return;
        }

        long promised = length - start;
        StringBuilder head = new($"HTTP/1.1 {(start > 0 ? "206 Partial Content" : Status)}\r\nConnection: close\r\n");
        if (start > 0 && NamesRanges)
            head.Append($"Content-Range: bytes {start}-{length - 1}/{length}\r\n");
        if (SendsLength)
            head.Append($"Content-Length: {promised}\r\n");
        if (LastModified is not null)
            head.Append($"Last-Modified: {LastModified}\r\n");
        if (Tag is not null)
            head.Append($"ETag: {Tag}\r\n");
        if (SendsPieces)
            head.Append($"Transfer-Encoding: chunked\r\n\r\n{promised:x}");
        stream.Write(Encoding.ASCII.GetBytes(head.Append("\r\n").ToString()));
        int most = Math.Min(CutAfter ?? int.MaxValue, StallAfter ?? int.MaxValue);
        ReadOnlySpan<byte> rest = Content.AsSpan((int)Math.Max(start - Omitted, 0));
        stream.Write(rest[..Math.Min(most, rest.Length)]);
        while (IsEndless)
            stream.Write(Content);
        if (StallAfter is not null)
            stream.ReadByte(); // until the client gives up
    }

    private static Dictionary<string, string> ReadHeaders(NetworkStream stream)
    {
        Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
        StreamReader reader = new(stream, Encoding.ASCII, bufferSize: 1, leaveOpen: true);
        while (reader.ReadLine() is { Length: > 0 } line)
        {
            if (line.Split(": ", 2) is [string name, string value])
                headers[name] = value;
        }
        return headers;
    }
}
