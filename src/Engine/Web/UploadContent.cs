using System.Net;

namespace Engine.Web;

internal sealed class UploadContent(byte[] body) : HttpContent
{
    private const int BlockSize = 64 * 1024; // bytes

    /// <summary>Raised whenever a part has gone out.</summary>
    public event Action? Progressed;

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        => SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellationToken)
    {
        for (int start = 0; start < body.Length; start += BlockSize)
        {
            await stream.WriteAsync(body.AsMemory(start, Math.Min(BlockSize, body.Length - start)), cancellationToken);
            Progressed?.Invoke();
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        length = body.Length;
        return true;
    }
}
