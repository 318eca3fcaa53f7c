using System.Net;

namespace Client.Update.Downloads;

/// <summary>The body of a server's answer. It gives up when nothing comes any more.</summary>
/// <param name="content">The body itself.</param>
/// <param name="isLengthKnown">Whether the reader can tell by the length that something is missing.</param>
internal sealed class ResponseBody(Stream content, bool isLengthKnown) : Stream
{
    /// <summary>How long a server may send nothing before the connection counts as lost.</summary>
    public static TimeSpan StallLimit { get; set; } = TimeSpan.FromSeconds(30);

    public override bool CanRead => true;

    public override bool CanSeek => false;

    public override bool CanWrite => false;

    public override long Length => throw new NotSupportedException();

    public override long Position
    {
        get => throw new NotSupportedException();
        set => throw new NotSupportedException();
    }

    /// <exception cref="WebException">Nothing has come for too long, or a body of unknown length is cut off.</exception>
    public override int Read(byte[] buffer, int offset, int count)
    {
        using CancellationTokenSource limit = new(StallLimit);
        try
        {
            return content.ReadAsync(buffer.AsMemory(offset, count), limit.Token).AsTask().GetAwaiter().GetResult();
        }
        catch (OperationCanceledException error)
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

    public override void Flush() { }

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            content.Dispose();
        base.Dispose(disposing);
    }
}
