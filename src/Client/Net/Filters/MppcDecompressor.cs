using System.Buffers.Binary;
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Unpacks a stream in the bit codes of MPPC (RFC 2118) with a history of 8 KB, cut into blocks anywhere.</summary>
/// <remarks>
/// Codes: 0 and 7 bits, 10 and 7 bits: a byte. 1111 and 6 bits, 1110 and 8, 110 and 13: how far back to copy from, with the
/// length behind it. Copying from 0 bytes back ends a chunk, whose rest of a byte is filled with zeros.
/// </remarks>
public sealed class MppcDecompressor
{
    internal const int HistorySize = 8192;

    private const int LongestLengthCode = 12; // leading ones

    private readonly byte[] _history = new byte[HistorySize];
    private readonly Octets _output = new();
    private int _writePosition;
    private ulong _bits; // received and not yet decoded, the next one highest
    private int _bitCount;

    /// <summary>Replaces packed bytes by what they hold, as far as it is complete.</summary>
    /// <exception cref="InvalidDataException">The stream is damaged; what follows can't be read either.</exception>
    public Octets Update(Octets data)
    {
        ReadOnlySpan<byte> input = data.Span;
        int chunkStart = _writePosition;
        _output.Clear();
        do
            DecodeBytes(ref input);
        while (TryDecode(ref chunkStart));
        _output.Append(_history.AsSpan(chunkStart, _writePosition - chunkStart));
        return data.replace(_output.Span);
    }

    public MppcDecompressor Clone()
    {
        MppcDecompressor clone = new() { _writePosition = _writePosition, _bits = _bits, _bitCount = _bitCount };
        _history.CopyTo(clone._history, 0);
        return clone;
    }

    /// <summary>Decodes single bytes up to the next item of another kind, for which it leaves enough bits ready.</summary>
    private void DecodeBytes(ref ReadOnlySpan<byte> input)
    {
        byte[] history = _history;
        ulong bits = _bits;
        int bitCount = _bitCount, position = _writePosition;
        while (true)
        {
            if (bitCount <= 48)
                Refill(ref bits, ref bitCount, ref input);
            int length = (long)bits >= 0 ? 8 : 9;
            if ((bits >> 62 == 3) || bitCount < length || position >= history.Length)
                break;
            history[position++] = (byte)(length == 8 ? bits >> 56 : bits >> 55 | 0x80);
            bits <<= length;
            bitCount -= length;
        }
        (_bits, _bitCount, _writePosition) = (bits, bitCount, position);
    }

    /// <summary>Keeps at least 57 bits ready while there are any; the longest item has 40.</summary>
    private static void Refill(ref ulong bits, ref int bitCount, ref ReadOnlySpan<byte> input)
    {
        if (input.Length >= sizeof(ulong))
        {
            int bytes = (64 - bitCount) >> 3;
            bits |= BinaryPrimitives.ReadUInt64BigEndian(input) >> bitCount;
            bitCount += bytes * 8;
            if (bitCount < 64)
                bits &= ~(ulong.MaxValue >> bitCount);
            input = input[bytes..];
            return;
        }
        while (bitCount <= 56 && input.Length > 0)
        {
            bits |= (ulong)input[0] << (56 - bitCount);
            bitCount += 8;
            input = input[1..];
        }
    }

    /// <returns>False when the next item isn't complete yet.</returns>
    private bool TryDecode(ref int chunkStart)
    {
        int ones = BitOperations.LeadingZeroCount(~_bits);
        switch (ones)
        {
            case 0 or 1: // a single byte, cut off or too much
                return _writePosition == HistorySize && _bitCount >= 8 + ones
                    ? throw new InvalidDataException("the packed stream runs past its history")
                    : false;
            case 2:
                return TryCopy(codeBits: 16, offset: 320 + Value(3, 13));
            case 3:
                return TryCopy(codeBits: 12, offset: 64 + Value(4, 8));
            default:
                int offset = Value(4, 6);
                return offset == 0 ? TryEndChunk(ref chunkStart) : TryCopy(codeBits: 10, offset);
        }
    }

    /// <summary>Some of the next bits as a number.</summary>
    private int Value(int skip, int bitCount) => (int)(_bits << skip >> (64 - bitCount));

    private bool TryEndChunk(ref int chunkStart)
    {
        const int codeBits = 10;
        if (_bitCount < codeBits)
            return false;
        Drop(codeBits);
        Drop(_bitCount & 7);
        _output.Append(_history.AsSpan(chunkStart, _writePosition - chunkStart));
        if (_writePosition == HistorySize)
            _writePosition = 0;
        chunkStart = _writePosition;
        return true;
    }

    private bool TryCopy(int codeBits, int offset)
    {
        if (_bitCount <= codeBits)
            return false;
        int ones = BitOperations.LeadingZeroCount(~(_bits << codeBits));
        if (ones >= LongestLengthCode && _bitCount >= codeBits + LongestLengthCode)
            throw new InvalidDataException("the packed stream holds an impossible length");
        int lengthBits = ones == 0 ? 1 : 2 * ones + 2;
        if (_bitCount < codeBits + lengthBits)
            return false;
        int length = ones == 0 ? 3 : (2 << ones) + Value(codeBits + ones + 1, ones + 1);
        if (offset > _writePosition || _writePosition + length > HistorySize)
            throw new InvalidDataException("the packed stream copies from beyond its history");
        Copy(offset, length);
        Drop(codeBits + lengthBits);
        return true;
    }

    /// <summary>Repeats what it has just written when the length exceeds the offset.</summary>
    private void Copy(int offset, int length)
    {
        Span<byte> target = _history.AsSpan(_writePosition, length);
        Span<byte> source = _history.AsSpan(_writePosition - offset, length);
        _writePosition += length;
        if (offset >= length)
        {
            source.CopyTo(target);
            return;
        }
        for (int i = 0; i < target.Length; i++)
            target[i] = source[i];
    }

    private void Drop(int bitCount)
    {
        _bits <<= bitCount;
        _bitCount -= bitCount;
    }
}
