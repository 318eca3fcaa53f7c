/*
 * Tests of small conversions in Client.Core: numbers to bytes and back, kinds of ids, text
 * helpers, digests and length-prefixed blobs. Each calls the code directly with fixed values and
 * shares no state with the others. Many rows pin down what bad input gives, which is often zero or
 * null instead of an exception.
 */
using Client.Core;

namespace Client.Tests.Core;

public sealed class CodecTests
{
    /// <summary>
    /// The bytes are little-endian, so 42 starts with 2A. Spaces and a sign are accepted; one above
    /// the largest long gives zeros, just like text that is no number.
    /// </summary>
    [Theory]
    [InlineData("-1", "FFFFFFFFFFFFFFFF")]
    [InlineData(" +42 ", "2A00000000000000")]
    [InlineData("-9223372036854775808", "0000000000000080")]
    [InlineData("9223372036854775808", "0000000000000000")]
    [InlineData("12a", "0000000000000000")]
    [InlineData("1,000", "0000000000000000")]
    [InlineData(null, "0000000000000000")]
    public void TextBecomesTheBytesOfItsNumber(string? text, string expected)
        => Assert.Equal(expected, Convert.ToHexString(ByteFlagsUtil.Int64FromString(text)));

    [Fact]
    public void LongNumbersSurviveTheirBytes()
    {
        // A ninth byte is ignored, but fewer than eight throw.
        Assert.Equal(0x0123456789abcdeful, UInt64Codec.FromBytes([.. UInt64Codec.ToBytes(0x0123456789abcdef), 0xff]));
        Assert.Throws<ArgumentException>(() => UInt64Codec.FromBytes(new byte[7]));
    }

    [Theory]
    [InlineData(0x00ffffffffffffff, 0)]
    [InlineData(0x0100000000000001, 1)]
    [InlineData(0x0200000000000000, 2)]
    [InlineData(0x0300000000000000, 3)]
    [InlineData(0x0400000000000000, 4)]
    [InlineData(unchecked((long)0x8000000000000000), 5)] // negative zero
    [InlineData(0x3ff0000000000000, -1)] // the number 1
    public void IdNamesItsKindInItsTopByte(long id, int kind)
    {
        // Ids travel as doubles, so the bits are reinterpreted and not converted. Negative zero
        // equals 0.0 in a comparison, and only its top byte, 0x80, tells the two apart.
        double number = BitConverter.Int64BitsToDouble(id);
        bool[] answers =
        [
            ID_FILTER.ISPLAYERID(number), ID_FILTER.ISNPCID(number), ID_FILTER.ISMATTERID(number),
            ID_FILTER.ISSUBOBJECTID(number), ID_FILTER.ISDYNBLDID(number), ID_FILTER.ISMODELPROXYRENDERMODEL(number),
        ];
        Assert.Equal(Enumerable.Range(0, 6).Select(i => i == kind), answers);
    }

    /// <summary>
    /// Only a backslash followed by n is replaced. In the second row the first backslash stays, the
    /// next one and its n become a line feed, and \t is left as two characters.
    /// </summary>
    [Theory]
    [InlineData(@"a\nb", "a\nb")]
    [InlineData(@"\\n\t", "\\\n\\t")]
    [InlineData("字", "字")]
    public void EscapedLineFeedsBecomeReal(string text, string expected) => Assert.Equal(expected, StringUtil.ConverString(text));

    [Theory, InlineData(" -5 ", -5), InlineData("2147483647", int.MaxValue), InlineData("2147483648", 0), InlineData("", 0), InlineData(null, 0)]
    public void TextThatIsNoNumberCountsAsZero(string? text, int expected) => Assert.Equal(expected, StringUtil.StringToInt(text));

    [Fact]
    public void OnlyLettersBeyondTheBasicOnesAreEmoji()
    {
        // The heart fits in one UTF-16 unit and is kept; the face takes a surrogate pair, and both
        // halves must go.
        Assert.False(StringUtil.HasEmoji("剑❤"));
        Assert.True(StringUtil.HasEmoji("a😀b"));
        Assert.Equal("a❤b", StringUtil.RemoveEmoji("a❤😀b"));
    }

    [Fact]
    public void DigestIsTheSameForBytesAndStream()
    {
        DigestState digest = DigestState.Create();
        byte[] data = new byte[10_000];
        new Random(1).NextBytes(data);
        // This is the well-known MD5 digest of "abc". The same object then hashes twice more, so
        // nothing may carry over between calls.
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", Convert.ToHexString(digest.ComputeHash("abc"u8.ToArray())));
        Assert.Equal(digest.ComputeHash(data), digest.ComputeHash(new MemoryStream(data)));
    }

    [Theory]
    [InlineData("03004142434445", "414243", 5)]
    [InlineData("000041", null, 2)]
    [InlineData("FF0041", "41", 3)]
    public void BlobIsReadByItsLength(string bytes, string? expected, int position)
    {
        // The first two bytes are a little-endian length. 0300 reads three bytes and stops at 5,
        // zero gives null, and FF00 asks for 255 bytes but keeps the one that is there.
        MemoryStream stream = new(Convert.FromHexString(bytes));
        BinaryBlobRecord blob = new();
        blob.Read(new BinaryReader(stream));
        Assert.Equal(expected, blob.data is null ? null : Convert.ToHexString(blob.data));
        Assert.Equal(position, stream.Position);
    }
}
