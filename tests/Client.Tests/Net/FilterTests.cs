using Client.Net.Buffers;
using Client.Net.Filters;

namespace Client.Tests.Net;

public sealed class FilterTests
{
    /// <remarks>Vectors of RFC 6229 and of the cipher's first description.</remarks>
    [Theory]
    [InlineData("4B6579", "506C61696E74657874", "BBF316E8D940AF0AD3")]
    [InlineData("0102030405", "00000000000000000000000000000000", "B2396305F03DC027CCC3524A0A1118A8")]
    [InlineData("0102030405060708090A0B0C0D0E0F10", "00000000000000000000000000000000", "9AC7CC9A609D1EF7B2932899CDE41B97")]
    public void CipherMatchesPublishedVectors(string key, string text, string expected)
    {
        Security cipher = Security.Create("arcfoursecurity");
        byte[] plain = Convert.FromHexString(text);
        Assert.Equal(text, Convert.ToHexString(cipher.Update(new(plain)).Span)); // without a key
        cipher.SetParameter(new(Convert.FromHexString(key)));
        Security clone = cipher.Clone();
        Assert.Equal(expected, Convert.ToHexString(cipher.Update(new(plain)).Span));
        Assert.Equal(expected, string.Concat(plain.Chunk(3).Select(part => Convert.ToHexString(clone.Update(new(part)).Span))));
        Assert.Throws<ArgumentException>(() => cipher.SetParameter(new()));
    }

    /// <remarks>Vectors of RFC 2202; the last key is longer than a block.</remarks>
    [Theory]
    [InlineData("0B0B0B0B0B0B0B0B0B0B0B0B0B0B0B0B", "Hi There", "9294727A3638BB1C13F48EF8158BFC9D")]
    [InlineData("4A656665", "what do ya want for nothing?", "750C783E6AB0B503EAA86E310A5DB738")]
    [InlineData("AA*80", "Test Using Larger Than Block-Size Key - Hash Key First", "6B1AB7FE4BD7BF8F0B62E6CE61B9D0CD")]
    public void KeyedDigestMatchesPublishedVectors(string key, string text, string expected)
    {
        byte[] keyBytes = key == "AA*80" ? [.. Enumerable.Repeat((byte)0xAA, 80)] : Convert.FromHexString(key);
        Security digest = Security.Create("HMAC_MD5HASH");
        digest.SetParameter(new(keyBytes));
        digest.Update(new(text[..3]));
        Security clone = digest.Clone();
        foreach (Security filter in new[] { digest, clone })
        {
            filter.Update(new(text[3..]));
            Assert.Equal(expected, Convert.ToHexString(filter.Final(new(new byte[100])).Span));
        }
    }

    [Fact]
    public void PlainDigestBeginsAnewEachTime()
    {
        Security digest = Security.Create("3");
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", Convert.ToHexString(digest.Final(new()).Span));
        Assert.Equal("abc", digest.Update(new("abc")).GetString());
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", Convert.ToHexString(digest.Final(new()).Span));
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", Convert.ToHexString(digest.Final(new()).Span));
    }

    [Theory, InlineData(""), InlineData("unknown"), InlineData("8"), InlineData("-1"), InlineData("NullSecurity"), InlineData("1")]
    public void UnknownFilterLetsEverythingThrough(string name)
    {
        Security filter = Security.Create(name);
        Assert.IsType<NullSecurity>(filter);
        Octets data = new([1, 2, 3]);
        Assert.Same(data, filter.Final(filter.Update(data)));
        Assert.Equal([1, 2, 3], data.getBytes());
    }

    [Fact]
    public void RandomBytesKeepTheSize()
    {
        Octets first = Security.Create("random").Update(new Octets().Resize(16));
        Octets second = Security.Create("random").Update(new Octets().Resize(16));
        Assert.Equal(16, first.Size());
        Assert.NotEqual(first, second);
        Assert.Equal(0, Security.Create("random").Update(new()).Size());
    }

    [Theory]
    [InlineData("6162", "6162F000")]
    [InlineData("C8", "A47800")]
    [InlineData("616263616263616263", "616263F0EBC0")]
    [InlineData("", "")]
    public void PackedFormIsTheAgreedOne(string plain, string packed)
    {
        Assert.Equal(packed, Convert.ToHexString(new MppcCompressor().Final(new(Convert.FromHexString(plain))).Span));
        Assert.Equal(plain, Convert.ToHexString(new MppcDecompressor().Update(new(Convert.FromHexString(packed))).Span));
    }

    [Theory, InlineData(1), InlineData(4), InlineData(256)]
    public void AnyStreamSurvivesPackingHoweverItIsCut(int letters)
    {
        Random random = new(letters);
        for (int run = 0; run < 40; run++)
        {
            byte[] plain = new byte[random.Next(60_000)];
            for (int i = 0; i < plain.Length; i++)
                plain[i] = (byte)(random.Next(letters) * (random.Next(3) == 0 ? 251 : 1));
            Octets key = new("key");
            Security packer = Security.Create("COMPRESSARCFOURSECURITY"), unpacker = Security.Create("DECOMPRESSARCFOURSECURITY");
            packer.SetParameter(key);
            unpacker.SetParameter(key);

            Octets sent = new(), received = new();
            foreach (byte[] block in Cut(plain, random))
                sent.Append(packer.Update(new(block)).Span);
            foreach (byte[] block in Cut(sent.getBytes(), random))
                received.Append(unpacker.Update(new(block)).Span);
            Assert.Equal(plain, received.getBytes());
        }
    }

    [Fact]
    public void EveryPackedBlockCanBeReadAtOnce()
    {
        MppcCompressor packer = new();
        MppcDecompressor unpacker = new();
        Random random = new(1);
        for (int i = 0; i < 2000; i++)
        {
            byte[] block = new byte[random.Next(1, 40)];
            block.AsSpan().Fill((byte)random.Next(256));
            Assert.Equal(block, unpacker.Update(packer.Final(new(block))).getBytes());
            if (i % 100 == 0)
                (packer, unpacker) = (packer.Clone(), unpacker.Clone());
        }
    }

    [Theory]
    [InlineData("61F080", "copies from before the first byte")]
    [InlineData("61F07FFF", "a length of twelve ones")]
    [InlineData("DFFFFFFFFFFFFFFFFF", "copies from far before the first byte")]
    public void DamagedStreamIsAnError(string packed, string what)
        => Assert.True(
            Record.Exception(() => new MppcDecompressor().Update(new(Convert.FromHexString(packed)))) is InvalidDataException, what);

    private static IEnumerable<byte[]> Cut(byte[] bytes, Random random)
    {
        for (int start = 0; start < bytes.Length;)
        {
            int count = Math.Min(random.Next(5) == 0 ? random.Next(20_000) : random.Next(1, 40), bytes.Length - start);
            yield return bytes.AsSpan(start, count).ToArray();
            start += count;
        }
    }
}
