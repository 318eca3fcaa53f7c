using HLVEngine;

namespace Client.Core;

public static class NativeZlib
{
    /// <summary>No zlib stream holds more than about a thousand times its own size.</summary>
    private const int HighestRatio = 1040;

    /// <summary>Unpacks a zlib stream whose unpacked length is known, from a server for example; none when it isn't that.</summary>
    public static byte[]? Uncompress(byte[] source, int length)
    {
        if (length < 0 || length > (long)source.Length * HighestRatio)
            return null;
        byte[] result = new byte[length];
        return Inflation.exp_zlib_uncompress(source, result) ? result : null;
    }
}
