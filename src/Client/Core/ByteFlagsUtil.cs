namespace Client.Core;

/// <summary>Reads 64-bit numbers that scripts write as text.</summary>
public static class ByteFlagsUtil
{
    /// <summary>The 8 bytes of a decimal number, the lowest first; 0 for a text that is none.</summary>
    public static byte[] Int64FromString(string? text) => UInt64Codec.ToBytes(long.TryParse(text, out long value) ? unchecked((ulong)value) : 0);
}
