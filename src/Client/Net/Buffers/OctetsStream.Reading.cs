/*
 * Reads values from the stream in the order they were written, highest byte first. Fixed-size
 * values and blocks pass through Take, which checks the length against remain() and then advances
 * _position. A block is a four-byte length followed by that many bytes. The compact forms first
 * Peek at the leading byte, whose high bits give the width, and then read the whole value with
 * those bits masked off.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Client.Net.Buffers;

/// <summary>Reading. Without enough bytes a read throws an <see cref="OctetsException"/>; what came before may be consumed.</summary>
public partial class OctetsStream
{
    [ForScripts]
    public byte unmarshal_byte() => Take(1)[0];

    [ForScripts]
    public sbyte unmarshal_sbyte() => (sbyte)Take(1)[0];

    /// <summary>
    /// Only 1 is true; any other byte reads as false.
    /// </summary>
    [ForScripts]
    public bool unmarshal_boolean() => Take(1)[0] == 1;

    [ForScripts]
    public short unmarshal_short() => BinaryPrimitives.ReadInt16BigEndian(Take(2));

    [ForScripts]
    public ushort unmarshal_ushort() => BinaryPrimitives.ReadUInt16BigEndian(Take(2));

    [ForScripts]
    public int unmarshal_int() => BinaryPrimitives.ReadInt32BigEndian(Take(4));

    [ForScripts]
    public uint unmarshal_uint() => BinaryPrimitives.ReadUInt32BigEndian(Take(4));

    [ForScripts]
    public long unmarshal_long() => BinaryPrimitives.ReadInt64BigEndian(Take(8));

    [ForScripts]
    public ulong unmarshal_ulong() => BinaryPrimitives.ReadUInt64BigEndian(Take(8));

    [ForScripts]
    public float unmarshal_float() => BinaryPrimitives.ReadSingleBigEndian(Take(4));

    [ForScripts]
    public double unmarshal_double() => BinaryPrimitives.ReadDoubleBigEndian(Take(8));

    [ForScripts]
    public Octets unmarshal_Octets()
    {
        Octets octets = new(0);
        unmarshal(octets);
        return octets;
    }

    /// <summary>
    /// Copies the block, so the result outlives changes to the buffer, unlike that of
    /// unmarshal_Span.
    /// </summary>
    public byte[] unmarshal_bytes() => Take(unmarshal_uint()).ToArray();

    /// <summary>A block where it lies; valid until the buffer changes.</summary>
    public ReadOnlySpan<byte> unmarshal_Span() => Take(unmarshal_uint());

    public string unmarshal_String() => unmarshal_Octets().GetString();

    public string unmarshal_String(string encodingName) => unmarshal_Octets().GetString(encodingName);

    /// <summary>Reads a block and its length into a buffer.</summary>
    public OctetsStream unmarshal(Octets octets) => unmarshal(octets, CheckedLength(unmarshal_uint()));

    /// <summary>Reads a number of bytes into a buffer.</summary>
    public OctetsStream unmarshal(Octets octets, int length)
    {
        // Remembers the start because Take moves _position. Take also runs before the copy, so a
        // length that is too large, or negative and thus huge as uint, throws while the target is
        // still untouched.
        int start = _position;
        Take((uint)length);
        octets.replace(this, start, length);
        return this;
    }

    public OctetsStream unmarshal(out Octets octets)
    {
        octets = unmarshal_Octets();
        return this;
    }

    /// <summary>Reads a whole number of any size.</summary>
    public OctetsStream unmarshal<T>(out T value) where T : struct, IBinaryInteger<T>, IMinMaxValue<T>
    {
        // A minimum of zero marks an unsigned type. The bytes FF FF give -1 as short but 65535 as
        // ushort.
        value = T.ReadBigEndian(Take((uint)Unsafe.SizeOf<T>()), isUnsigned: T.MinValue == T.Zero);
        return this;
    }

    public OctetsStream unmarshal(Marshal value) => value.unmarshal(this);

    [ForScripts]
    public uint uncompact_uint32()
    {
        // The top three bits choose the form. 300 arrives as 81 2C: the masked first byte is 0x80,
        // so two bytes are read, and 0x812C & 0x7FFF is 300.
        switch (Peek() & 0xE0)
        {
            case < 0x80:
                return unmarshal_byte();
            case 0x80 or 0xA0:
                return unmarshal_ushort() & 0x7FFFu;
            case 0xC0:
                return unmarshal_uint() & 0x3FFFFFFF;
            default:
                // The marker byte holds no part of the value; the full 32 bits follow it.
                _position++;
                return unmarshal_uint();
        }
    }

    [ForScripts]
    public int uncompact_sint32()
    {
        switch (Peek() & 0xF0)
        {
            case < 0x40:
                return unmarshal_byte();
            case < 0x80:
                // The sign bit is 0x40, so subtracting removes it and negates at once: 0x45 gives
                // -5.
                return 0x40 - unmarshal_byte();
            case 0x80 or 0x90:
                return unmarshal_ushort() & 0x7FFF;
            case 0xA0 or 0xB0:
                // Clears both the width bit 0x8000 and the sign bit 0x2000: A1 2C becomes 300,
                // then -300.
                return -(unmarshal_ushort() & 0x5FFF);
            case 0xC0:
                return (int)(unmarshal_uint() & 0x3FFFFFFF);
            case 0xD0:
                return -(int)(unmarshal_uint() & 0x2FFFFFFF);
            case 0xE0:
                _position++;
                return unmarshal_int();
            default:
                _position++;
                // The size of int.MinValue reads as int.MinValue itself, and unchecked negation
                // leaves it unchanged, which is the right result.
                return unchecked(-unmarshal_int());
        }
    }

    /// <summary>
    /// Leaves _position alone, since the read that follows takes the same byte again.
    /// </summary>
    private byte Peek() => remain() > 0 ? GetByte(_position) : throw new OctetsException();

    private ReadOnlySpan<byte> Take(uint length)
    {
        ReadOnlySpan<byte> taken = buffer().AsSpan(_position, CheckedLength(length));
        _position += taken.Length;
        return taken;
    }

    /// <remarks>Lengths come from the server: one of 2 GB and more mustn't turn negative.</remarks>
    private int CheckedLength(uint length) => length <= Math.Max(remain(), 0) ? (int)length : throw new OctetsException();
}
