/*
 * Sends a byte array as the body of a web request in blocks, and raises an event after each block
 * is written, so that whoever started the transfer can extend its time limit while the upload
 * moves on.
 */
using System.Net;

namespace Engine.Web;

internal sealed class UploadContent(byte[] body) : HttpContent
{
    private const int BlockSize = 64 * 1024; // bytes

    /// <summary>Raised with the bytes of each part that has gone out.</summary>
    public event Action<int>? Progressed;

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        => SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellationToken)
    {
        for (int start = 0; start < body.Length; start += BlockSize)
        {
            // The last block holds only what is left: 150,000 bytes go out as 65,536, 65,536 and
            // 18,928.
            int count = Math.Min(BlockSize, body.Length - start);
            await stream.WriteAsync(body.AsMemory(start, count), cancellationToken);
            Progressed?.Invoke(count);
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        length = body.Length;
        return true;
    }
}
