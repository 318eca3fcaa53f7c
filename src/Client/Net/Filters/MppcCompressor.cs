using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Packs a stream for <see cref="MppcDecompressor"/>, which describes the codes.</summary>
public sealed class MppcCompressor
{
    private const int HistorySize = MppcDecompressor.HistorySize;

    private readonly byte[] _history = new byte[HistorySize];

    /// <summary>Where the last search for each byte value began: the one place that is tried for a match.</summary>
    private readonly int[] _lastSeen = new int[256];
    private readonly Octets _output = new();
    private int _encodedPosition;
    private int _pendingCount;
    private ulong _bits; // not yet written, at the low end
    private int _bitCount;

    /// <summary>Replaces the bytes by the packed form of whatever fills the history; the rest waits.</summary>
    public Octets Update(Octets data)
    {
        _output.Clear();
        Take(data.Span);
        return data.replace(_output.Span);
    }

    /// <summary>Replaces the bytes by the packed form of all that has come, so that the other side can read it at once.</summary>
    public Octets Final(Octets data)
    {
        if (data.Size() == 0 && _pendingCount == 0)
            return data;
        _output.Clear();
        Take(data.Span);
        EncodeChunk();
        return data.replace(_output.Span);
    }

    public MppcCompressor Clone()
    {
        MppcCompressor clone = new() { _encodedPosition = _encodedPosition, _pendingCount = _pendingCount };
        _history.CopyTo(clone._history, 0);
        _lastSeen.CopyTo(clone._lastSeen, 0);
        return clone;
    }

    private void Take(ReadOnlySpan<byte> data)
    {
        while (true)
        {
            Span<byte> room = _history.AsSpan(_encodedPosition + _pendingCount);
            if (data.Length < room.Length)
            {
                data.CopyTo(room);
                _pendingCount += data.Length;
                return;
            }
            data[..room.Length].CopyTo(room);
            _pendingCount += room.Length;
            data = data[room.Length..];
            EncodeChunk();
            _encodedPosition = 0;
        }
    }

    private void EncodeChunk()
    {
        ReadOnlySpan<byte> history = _history;
        int position = _encodedPosition, end = position + _pendingCount;
        while (end - position > 2)
        {
            byte value = history[position];
            int found = _lastSeen[value];
            _lastSeen[value] = position;
            if (found < position && history.Slice(found, 3).SequenceEqual(history.Slice(position, 3)))
            {
                int length = history[found..end].CommonPrefixLength(history[position..end]);
                WriteCopy(position - found, length);
                position += length;
            }
            else
                WriteByte(history[position++]);
        }
        while (position < end)
            WriteByte(history[position++]);
        Write(0b1111_000000, 10);
        if (_bitCount > 0)
            Write(0, 8 - _bitCount);
        _encodedPosition = end;
        _pendingCount = 0;
    }

    private void WriteByte(byte value)
    {
        if (value < 0x80)
            Write(value, 8);
        else
            Write(0b10u << 7 | value & 0x7Fu, 9);
    }

    private void WriteCopy(int offset, int length)
    {
        if (offset < 64)
            Write(0b1111u << 6 | (uint)offset, 10);
        else if (offset < 320)
            Write(0b1110u << 8 | (uint)(offset - 64), 12);
        else
            Write(0b110u << 13 | (uint)(offset - 320), 16);

        if (length == 3)
        {
            Write(0, 1);
            return;
        }
        int ones = int.Log2(length) - 1; // as many ones, a zero, then the number without its highest bit
        Write((1u << ones) - 1 << 1, ones + 1);
        Write((uint)(length - (2 << ones)), ones + 1);
    }

    private void Write(uint value, int bitCount)
    {
        _bits = _bits << bitCount | value;
        _bitCount += bitCount;
        while (_bitCount >= 8)
        {
            _bitCount -= 8;
            _output.PushByte((byte)(_bits >> _bitCount));
        }
    }
}
