using System.Text;

namespace Client.Net.Buffers;

/// <summary>Writing. Values are appended, the highest byte first. <c>marshal</c> gives the stream back, for chaining.</summary>
public partial class OctetsStream
{
    /// <summary>Writes a whole number of any size.</summary>
    public OctetsStream marshal<T>(T value) where T : struct, IBinaryInteger<T>
    {
        value.TryWriteBigEndian(Append(value.GetByteCount()), out _);
        return this;
    }

    public OctetsStream marshal(bool value) => marshal(value ? (byte)1 : (byte)0);

    public OctetsStream marshal(float value) => marshal(BitConverter.SingleToUInt32Bits(value));

    public OctetsStream marshal(double value) => marshal(BitConverter.DoubleToUInt64Bits(value));

    [ForScripts]
    public void marshal_byte(byte value) => marshal(value);

    [ForScripts]
    public void marshal_sbyte(sbyte value) => marshal(value);

    [ForScripts]
    public void marshal_boolean(bool value) => marshal(value);

    [ForScripts]
    public void marshal_short(short value) => marshal(value);

    [ForScripts]
    public void marshal_ushort(ushort value) => marshal(value);

    [ForScripts]
    public void marshal_int(int value) => marshal(value);

    [ForScripts]
    public void marshal_uint(uint value) => marshal(value);

    [ForScripts]
    public void marshal_long(long value) => marshal(value);

    [ForScripts]
    public void marshal_ulong(ulong value) => marshal(value);

    [ForScripts]
    public void marshal_float(float value) => marshal(value);

    [ForScripts]
    public void marshal_double(double value) => marshal(value);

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
