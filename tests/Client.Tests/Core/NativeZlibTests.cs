/*
 * Unpacks zlib data made by the platform's own ZLibStream, whole or damaged on purpose. Uncompress
 * gives either exactly the announced number of bytes or null.
 */
using System.IO.Compression;
using Client.Core;

namespace Client.Tests.Core;

public sealed class NativeZlibTests
{
    [Theory]
    [InlineData(5000, true)]
    [InlineData(4999, false)]
    [InlineData(5001, false)]
    [InlineData(-1, false)]
    [InlineData(int.MaxValue, false)]
    public void OnlyTheRightLengthUnpacks(int length, bool succeeds)
    {
        byte[] data = new byte[5000];
        // A fixed seed keeps the data the same in each run; the other 4900 bytes stay zero.
        new Random(1).NextBytes(data.AsSpan(0, 100));
        Assert.Equal(succeeds ? data : null, NativeZlib.Uncompress(Pack(data), length));
    }

    [Fact]
    public void DamagedStreamGivesNone()
    {
        byte[] packed = Pack(new byte[5000]);
        packed[5] ^= 0xFF;
        Assert.Null(NativeZlib.Uncompress(packed, 5000));
        packed = Pack(new byte[5000]);
        // 0x78BB is 31 × 997, so the header's own check still passes and the dictionary flag alone
        // must cause the refusal.
        packed[1] = 0xBB; // asks for a dictionary
        Assert.Null(NativeZlib.Uncompress(packed, 5000));
        Assert.Null(NativeZlib.Uncompress([], 0));
    }

    /// <summary>
    /// The checksum is the last four bytes: -4 removes it whole, -5 cuts into the data, and 3 adds
    /// zero bytes that are ignored.
    /// </summary>
    [Theory, InlineData(-1), InlineData(-4), InlineData(-5), InlineData(3)]
    public void StreamIsWholeOnlyWithItsChecksum(int change)
    {
        byte[] packed = Pack([1, 2, 3]);
        Array.Resize(ref packed, packed.Length + change);
        Assert.Equal(change < 0 ? null : [1, 2, 3], NativeZlib.Uncompress(packed, 3));
    }

    private static byte[] Pack(byte[] data)
    {
        using MemoryStream packed = new();
        // Disposing the stream writes the final block and the checksum, so it must come before
        // ToArray.
        using (ZLibStream stream = new(packed, CompressionLevel.Fastest))
            stream.Write(data);
        return packed.ToArray();
    }
}
