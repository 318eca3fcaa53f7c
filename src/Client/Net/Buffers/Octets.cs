using System.Diagnostics.CodeAnalysis;
using System.Text;
using Client.Core;

namespace Client.Net.Buffers;

/// <summary>A byte buffer that grows by doubling: messages, socket buffers and what scripts send are made of it.</summary>
/// <remarks>
/// The bytes behind the used ones hold old content. Buffers are handed round by reference, and used by one thread at a time.
/// </remarks>
[ForScripts(OnlyMarked = true)]
public class Octets : IComparable<Octets>, IByteHolder
{
    private const int DefaultCapacity = 128;
    private const int SmallestCapacity = 16;
    private const int LargestCapacity = 1 << 30;

    private static Encoding _defaultEncoding = Encoding.UTF8; // of all messages, whoever sends them

    private byte[] _bytes;
    private int _size;

    [ForScripts]
    public Octets() => _bytes = new byte[DefaultCapacity];

    public Octets(int capacity)
    {
        _bytes = [];
        Reserve(capacity);
    }

    public Octets(byte[] bytes) : this(bytes, 0, bytes.Length) { }

    public Octets(byte[] bytes, int offset, int length) : this(length) => replace(bytes, offset, length);

    public Octets(Octets other) : this(other._bytes, 0, other._size) { }

    public Octets(Octets other, int offset, int length) : this(other._bytes, offset, length) { }

    public Octets(string text) : this(text, _defaultEncoding) { }

    public Octets(string text, Encoding encoding) : this(encoding.GetBytes(text)) { }

    /// <summary>The used bytes where they lie; valid until the buffer grows.</summary>
    public Span<byte> Span => _bytes.AsSpan(0, _size);

    /// <summary>The room behind the used bytes; fill it, then <see cref="Resize"/>.</summary>
    public Span<byte> Spare => _bytes.AsSpan(_size);

    /// <summary>Makes a buffer of an array itself, without copying it.</summary>
    public static Octets wrap(byte[] bytes) => wrap(bytes, bytes.Length);

    public static Octets wrap(byte[] bytes, int size)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)size, (uint)bytes.Length, nameof(size));
        return new(0) { _bytes = bytes, _size = size };
    }

    /// <exception cref="ArgumentException">There is no encoding of that name.</exception>
    public static Octets wrap(string text, string encodingName) => wrap(Encoding.GetEncoding(encodingName).GetBytes(text));

    /// <summary>Names the encoding of texts for which none is given; UTF-8 unless changed.</summary>
    public static void SetDefaultEncoding(string name) => _defaultEncoding = Encoding.GetEncoding(name);

    public int Size() => _size;

    public int Capacity() => _bytes.Length;

    /// <summary>Makes room for a number of bytes in all; the capacity is a power of two from then on.</summary>
    [MemberNotNull(nameof(_bytes))]
    public void Reserve(int capacity)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(capacity, LargestCapacity);
        if (_bytes is { Length: > 0 } && _bytes.Length >= capacity)
            return;
        byte[] larger = new byte[BitOperations.RoundUpToPowerOf2((uint)Math.Max(capacity, SmallestCapacity))];
        _bytes?.AsSpan(0, _size).CopyTo(larger);
        _bytes = larger;
    }

    public Octets Resize(int size)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(size);
        Reserve(size);
        _size = size;
        return this;
    }

    public Octets Clear()
    {
        _size = 0;
        return this;
    }

    public Octets Swap(Octets other)
    {
        (_bytes, other._bytes) = (other._bytes, _bytes);
        (_size, other._size) = (other._size, _size);
        return this;
    }

    public Octets replace(byte[] bytes) => replace(bytes, 0, bytes.Length);

    public Octets replace(byte[] bytes, int offset, int length) => replace(bytes.AsSpan(offset, length));

    public Octets replace(Octets other) => replace(other._bytes, 0, other._size);

    public Octets replace(Octets other, int offset, int length) => replace(other._bytes, offset, length);

    public Octets insert(int position, byte[] bytes) => insert(position, bytes, 0, bytes.Length);

    public Octets insert(int position, byte[] bytes, int offset, int length)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)position, (uint)_size, nameof(position));
        ReadOnlySpan<byte> source = bytes.AsSpan(offset, length);
        if (bytes == _bytes)
            source = source.ToArray(); // a part of this buffer, which is about to move
        Reserve(checked(_size + length));
        _bytes.AsSpan(position, _size - position).CopyTo(_bytes.AsSpan(position + length));
        source.CopyTo(_bytes.AsSpan(position));
        _size += length;
        return this;
    }

    public Octets insert(int position, Octets other) => insert(position, other._bytes, 0, other._size);

    public Octets insert(int position, Octets other, int offset, int length) => insert(position, other._bytes, offset, length);

    /// <summary>Removes the bytes from one position up to, but without, another.</summary>
    public Octets Erase(int from, int to)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)to, (uint)_size, nameof(to));
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)from, (uint)to, nameof(from));
        _bytes.AsSpan(to, _size - to).CopyTo(_bytes.AsSpan(from));
        _size -= to - from;
        return this;
    }

    public Octets PushByte(byte value)
    {
        Reserve(_size + 1);
        _bytes[_size++] = value;
        return this;
    }

    public byte GetByte(int index) => _bytes[index];

    public void SetByte(int index, byte value) => _bytes[index] = value;

    /// <summary>The memory of the buffer itself, unused bytes included; valid until the buffer grows.</summary>
    [ForScripts]
    public byte[] buffer() => _bytes;

    /// <inheritdoc cref="buffer"/>
    public byte[] GetArray() => _bytes;

    /// <summary>A copy of the used bytes.</summary>
    [ForScripts]
    public byte[] getBytes() => _bytes[.._size];

    /// <param name="from">The first byte.</param>
    /// <param name="length">Negative: up to the last used byte.</param>
    public byte[] CopyBytes(int from = 0, int length = -1)
        => _bytes.AsSpan(from, length < 0 ? _size - from : length).ToArray();

    public Octets Clone() => new(this);

    /// <summary>Orders by size first, then by the first byte that differs.</summary>
    public int CompareTo(Octets? other)
    {
        if (other is null)
            return 1;
        if (_size != other._size)
            return _size - other._size;
        int same = Span.CommonPrefixLength(other.Span);
        return same == _size ? 0 : _bytes[same] - other._bytes[same];
    }

    public override bool Equals(object? obj) => obj is Octets octets && (octets == this || CompareTo(octets) == 0);

    public override int GetHashCode()
    {
        int hash = 1;
        foreach (byte value in Span)
            hash = unchecked(31 * hash + value);
        return hash;
    }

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

    public string GetString() => _defaultEncoding.GetString(Span);

    public string GetString(int offset, int length) => _defaultEncoding.GetString(_bytes, offset, length);

    public string GetString(string encodingName) => GetString(0, _size, encodingName);

    public string GetString(int offset, int length, string encodingName) => GetString(offset, length, Encoding.GetEncoding(encodingName));

    public string GetString(Encoding encoding) => GetString(0, _size, encoding);

    public string GetString(int offset, int length, Encoding encoding) => encoding.GetString(_bytes, offset, length);

    public void SetString(string text) => Take(_defaultEncoding.GetBytes(text));

    [ForScripts]
    public string getStringUnicode() => Encoding.Unicode.GetString(Span);

    [ForScripts]
    public void setStringUnicode(string text) => Take(Encoding.Unicode.GetBytes(text));

    public override string ToString() => GetString();

    /// <summary>Makes the buffer longer and gives the new part, for writing.</summary>
    private protected Span<byte> Append(int length)
    {
        Reserve(checked(_size + length));
        _size += length;
        return _bytes.AsSpan(_size - length, length);
    }

    private void Take(byte[] bytes) => (_bytes, _size) = (bytes, bytes.Length);
}
