using System.IO.Compression;
using System.Net;
using System.Text;

namespace Engine.Tests.Web;

/// <summary>A web server in this process that answers with what it was asked.</summary>
internal sealed class LocalServer : IDisposable
{
    /// <summary>A gigabyte of nothing, packed.</summary>
    private static readonly Lazy<byte[]> Gigabyte = new(() =>
    {
        using MemoryStream packed = new();
        using (GZipStream pack = new(packed, CompressionLevel.Fastest))
        {
            byte[] block = new byte[1 << 20];
            for (int i = 0; i < 1024; i++)
                pack.Write(block);
        }
        return packed.ToArray();
    });

    private readonly HttpListener _listener;

    public LocalServer()
    {
        _listener = FreePort.Listen(out string address);
        Address = address;
        Task.Run(AnswerAsync);
    }

    public string Address { get; }

    public void Dispose() => _listener.Close();

    private async Task AnswerAsync()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext context;
            try
            {
                context = await _listener.GetContextAsync();
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            using MemoryStream body = new();
            await context.Request.InputStream.CopyToAsync(body);
            byte[] answer = Encoding.Latin1.GetBytes(
                $"{context.Request.HttpMethod} {context.Request.RawUrl} {context.Request.ContentType} {context.Request.Headers["X-Mark"]}\n"
                + Encoding.Latin1.GetString(body.ToArray()));
            context.Response.StatusCode = context.Request.RawUrl == "/missing" ? 404 : 200;
            if (context.Request.RawUrl == "/silent")
                continue;
            if (context.Request.RawUrl == "/unfolding")
            {
                context.Response.AddHeader("Content-Encoding", "gzip");
                answer = Gigabyte.Value;
            }
            if (context.Request.RawUrl == "/damaged")
                context.Response.AddHeader("Content-Encoding", "gzip"); // which it isn't
            context.Response.ContentLength64 = answer.Length;
            await context.Response.OutputStream.WriteAsync(answer);
            context.Response.Close();
        }
    }
}
