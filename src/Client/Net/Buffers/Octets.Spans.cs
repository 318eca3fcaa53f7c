namespace Client.Net.Buffers;

public partial class Octets
{
    /// <summary>The used bytes where they lie; valid until the buffer grows.</summary>
    public Span<byte> Span => _bytes.AsSpan(0, _size);

    /// <summary>The room behind the used bytes; fill it, then <see cref="Resize"/>.</summary>
    public Span<byte> Spare => _bytes.AsSpan(_size);

    /// <summary>Takes other content, which may be a part of the old.</summary>
    public Octets replace(ReadOnlySpan<byte> bytes)
    {
        Reserve(bytes.Length);
        bytes.CopyTo(_bytes);
        _size = bytes.Length;
        return this;
    }

    public Octets Append(ReadOnlySpan<byte> bytes)
    {
        bytes.CopyTo(Append(bytes.Length));
        return this;
    }
}
