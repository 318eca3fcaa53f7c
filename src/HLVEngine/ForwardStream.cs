/*
 * Settles the members of Stream that make no sense for a source read once from front to back, so
 * that a subclass has only Read to supply; asking for length or position, seeking and writing all
 * throw.
 */
namespace HLVEngine;

/// <summary>A stream that can only be read, from its start to its end.</summary>
public abstract class ForwardStream : Stream
{
    public override bool CanRead => true;

    public override bool CanSeek => false;

    public override bool CanWrite => false;

    public override long Length => throw new NotSupportedException();

    public override long Position
    {
        get => throw new NotSupportedException();
        set => throw new NotSupportedException();
    }

    /// <summary>
    /// Does nothing instead of throwing, as there are no written bytes to push out.
    /// </summary>
    public override void Flush() { }

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
}
