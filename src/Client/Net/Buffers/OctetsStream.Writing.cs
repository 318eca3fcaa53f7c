using System.Buffers.Binary;
using System.Text;

namespace Client.Net.Buffers;

/// <summary>Writing. Values are appended, the highest byte first. <c>marshal</c> gives the stream back, for chaining.</summary>
public partial class OctetsStream
{
    [ForScripts]
    public void marshal_byte(byte value) => Append(1)[0] = value;

    [ForScripts]
    public void marshal_sbyte(sbyte value) => Append(1)[0] = (byte)value;

    [ForScripts]
    public void marshal_boolean(bool value) => Append(1)[0] = value ? (byte)1 : (byte)0;

    [ForScripts]
    public void marshal_short(short value) => BinaryPrimitives.WriteInt16BigEndian(Append(2), value);

    [ForScripts]
    public void marshal_ushort(ushort value) => BinaryPrimitives.WriteUInt16BigEndian(Append(2), value);

    [ForScripts]
    public void marshal_int(int value) => BinaryPrimitives.WriteInt32BigEndian(Append(4), value);

    [ForScripts]
    public void marshal_uint(uint value) => BinaryPrimitives.WriteUInt32BigEndian(Append(4), value);

    [ForScripts]
    public void marshal_long(long value) => BinaryPrimitives.WriteInt64BigEndian(Append(8), value);

    [ForScripts]
    public void marshal_ulong(ulong value) => BinaryPrimitives.WriteUInt64BigEndian(Append(8), value);

    [ForScripts]
    public void marshal_float(float value) => BinaryPrimitives.WriteSingleBigEndian(Append(4), value);

    [ForScripts]
    public void marshal_double(double value) => BinaryPrimitives.WriteDoubleBigEndian(Append(8), value);

    public OctetsStream marshal(byte value)
    {
        marshal_byte(value);
        return this;
    }

    public OctetsStream marshal(sbyte value)
    {
        marshal_sbyte(value);
        return this;
    }

    public OctetsStream marshal(bool value)
    {
        marshal_boolean(value);
        return this;
    }

    public OctetsStream marshal(short value)
    {
        marshal_short(value);
        return this;
    }

    public OctetsStream marshal(ushort value)
    {
        marshal_ushort(value);
        return this;
    }

    public OctetsStream marshal(int value)
    {
        marshal_int(value);
        return this;
    }

    public OctetsStream marshal(uint value)
    {
        marshal_uint(value);
        return this;
    }

    public OctetsStream marshal(long value)
    {
        marshal_long(value);
        return this;
    }

    public OctetsStream marshal(ulong value)
    {
        marshal_ulong(value);
        return this;
    }

    public OctetsStream marshal(float value)
    {
        marshal_float(value);
        return this;
    }

    public OctetsStream marshal(double value)
    {
        marshal_double(value);
        return this;
    }

    /// <summary>Writes the number of bytes, then the bytes.</summary>
    [ForScripts]
    public void marshal_Octets(Octets octets) => WriteBlock(octets.Span);

    /// <inheritdoc cref="marshal_Octets"/>
    public OctetsStream marshal(Octets octets)
    {
        marshal_Octets(octets);
        return this;
    }

    /// <inheritdoc cref="marshal_Octets"/>
    public OctetsStream marshal(byte[] bytes)
    {
        WriteBlock(bytes);
        return this;
    }

    public OctetsStream marshal(string text) => marshal(Encoding.UTF8.GetBytes(text));

    public OctetsStream marshal(string text, string encodingName) => marshal(Encoding.GetEncoding(encodingName).GetBytes(text));

    public OctetsStream marshal(Marshal value) => value.marshal(this);

    /// <summary>Writes bytes without their number.</summary>
    public OctetsStream push_bytes(byte[] bytes) => push_bytes(bytes, bytes.Length);

    public OctetsStream push_bytes(byte[] bytes, int count)
    {
        Append(bytes.AsSpan(0, count));
        return this;
    }

    /// <summary>Writes small numbers in fewer bytes; the highest bits of the first byte tell how many.</summary>
    [ForScripts]
    public OctetsStream compact_uint32(uint value) => value switch
    {
        < 0x40 => marshal((byte)value),
        < 0x4000 => marshal((ushort)(value | 0x8000)),
        < 0x20000000 => marshal(value | 0xC0000000),
        _ => marshal((byte)0xE0).marshal(value),
    };

    /// <summary>As <see cref="compact_uint32"/>, but a further bit holds the sign. The two forms can't be mixed.</summary>
    [ForScripts]
    public OctetsStream compact_sint32(int value)
    {
        uint size = value < 0 ? 0u - (uint)value : (uint)value;
        bool isNegative = value < 0;
        return size switch
        {
            < 0x40 => marshal((byte)(size | (isNegative ? 0x40u : 0))),
            < 0x2000 => marshal((ushort)(size | (isNegative ? 0xA000u : 0x8000))),
            < 0x10000000 => marshal(size | (isNegative ? 0xD0000000 : 0xC0000000)),
            _ => marshal(isNegative ? (byte)0xF0 : (byte)0xE0).marshal(size),
        };
    }

    private void WriteBlock(ReadOnlySpan<byte> bytes)
    {
        marshal_uint((uint)bytes.Length);
        Append(bytes);
    }
}
