namespace Client.Net.Buffers;

/// <summary>A buffer as a queue: values are written at its end and read from a position that moves on.</summary>
[ForScripts(OnlyMarked = true)]
public partial class OctetsStream : Octets
{
    /// <summary>Bytes read before it is worth moving the rest to the front.</summary>
    private const int CompactionThreshold = 16384;

    private int _position;
    private int _begin;

    [ForScripts]
    public OctetsStream() { }

    public OctetsStream(int capacity) : base(capacity) { }

    public OctetsStream(Octets octets) : base(octets) { }

    /// <summary>Takes the content out of a buffer without copying it; the buffer is empty and fresh afterwards.</summary>
    [ForScripts]
    public static OctetsStream wrap(Octets octets)
    {
        OctetsStream stream = new();
        stream.Swap(octets);
        return stream;
    }

    /// <summary>When a received message has come, in milliseconds since 1970; 0: it was made here.</summary>
    public double ReceiveTime { get; set; }

    public OctetsStream CloneStream() => new(this) { _position = _position, _begin = _position };

    public int position() => _position;

    public int position(int position) => _position = position;

    /// <summary>What is left to read, where it lies.</summary>
    public ReadOnlySpan<byte> Unread => Span[_position..];

    public int remain() => Size() - _position;

    public bool eos() => _position == Size();

    /// <summary>Remembers where reading stands, so that <see cref="Rollback"/> can return there when bytes are missing.</summary>
    public OctetsStream Begin()
    {
        _begin = _position;
        return this;
    }

    public OctetsStream Rollback()
    {
        _position = _begin;
        return this;
    }

    /// <summary>Drops what has been read, once it is worth it.</summary>
    public OctetsStream Commit()
    {
        if (_position >= CompactionThreshold)
        {
            Erase(0, _position);
            _position = 0;
        }
        return this;
    }
}
