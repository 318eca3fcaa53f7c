using System.Buffers.Binary;

namespace Client.Core;

/// <summary>Carries 64-bit numbers past Lua's doubles as texts of 8 bytes, the lowest byte first.</summary>
public static class UInt64Codec
{
    public static byte[] ToBytes(ulong value)
    {
        byte[] bytes = new byte[sizeof(ulong)];
        BinaryPrimitives.WriteUInt64LittleEndian(bytes, value);
        return bytes;
    }

    /// <summary>Reads the first 8 bytes.</summary>
    /// <exception cref="ArgumentException">There are fewer.</exception>
    public static ulong FromBytes(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        return BinaryPrimitives.TryReadUInt64LittleEndian(bytes, out ulong value)
            ? value
            : throw new ArgumentException($"{sizeof(ulong)} bytes are needed, got {bytes.Length}", nameof(bytes));
    }
}
