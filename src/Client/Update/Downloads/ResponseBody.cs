using System.Net;
using Engine.Web;
using HLVEngine;

namespace Client.Update.Downloads;

/// <summary>The body of a server's answer. It gives up when nothing comes any more, or next to nothing.</summary>
/// <param name="content">The body itself.</param>
/// <param name="isLengthKnown">Whether the reader can tell by the length that something is missing.</param>
/// <param name="cancellation">Ends a read that waits for the server.</param>
internal sealed class ResponseBody(Stream content, bool isLengthKnown, CancellationToken cancellation) : ForwardStream
{
    private readonly TransferWatch _watch = new();
    private long _received;

    /// <exception cref="WebException">Nothing has come for too long, or a body of unknown length is cut off.</exception>
    /// <exception cref="OperationCanceledException">Nobody wants it any more.</exception>
    public override int Read(byte[] buffer, int offset, int count)
    {
        using CancellationTokenSource limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        limit.CancelAfter(_watch.FindLimit(_received));
        try
        {
            int read = content.ReadAsync(buffer.AsMemory(offset, count), limit.Token).AsTask().GetAwaiter().GetResult();
            _received += read;
            return read;
        }
        catch (OperationCanceledException error) when (!cancellation.IsCancellationRequested)
        {
            throw new WebException("the server has stopped sending", error, WebExceptionStatus.Timeout, response: null);
        }
        catch (Exception error) when (error is IOException or HttpRequestException) // the second when the server breaks the rules
        {
            return isLengthKnown
                ? 0 // what has come is good for a later attempt
                : throw new WebException("the server has broken off", error, WebExceptionStatus.ConnectionClosed, response: null);
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            content.Dispose();
        base.Dispose(disposing);
    }
}
