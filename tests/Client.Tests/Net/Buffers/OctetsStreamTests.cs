using Client.Net.Buffers;
using Client.Tests.Lua;

namespace Client.Tests.Net.Buffers;

public sealed class OctetsStreamTests
{
    [Theory]
    [InlineData(63u, "3F")]
    [InlineData(64u, "8040")]
    [InlineData(0x3FFFu, "BFFF")]
    [InlineData(0x4000u, "C0004000")]
    [InlineData(0x1FFFFFFFu, "DFFFFFFF")]
    [InlineData(0x20000000u, "E020000000")]
    [InlineData(uint.MaxValue, "E0FFFFFFFF")]
    public void SmallUnsignedNumbersTakeFewerBytes(uint value, string bytes)
    {
        OctetsStream stream = new OctetsStream().compact_uint32(value);
        Assert.Equal(bytes, Convert.ToHexString(stream.getBytes()));
        Assert.Equal(value, stream.uncompact_uint32());
        Assert.True(stream.eos());
    }

    [Theory]
    [InlineData(0, "00")]
    [InlineData(-1, "41")]
    [InlineData(-63, "7F")]
    [InlineData(-64, "A040")]
    [InlineData(8191, "9FFF")]
    [InlineData(-8191, "BFFF")]
    [InlineData(8192, "C0002000")]
    [InlineData(-8192, "D0002000")]
    [InlineData(-0x0FFFFFFF, "DFFFFFFF")]
    [InlineData(0x10000000, "E010000000")]
    [InlineData(-0x10000000, "F010000000")]
    [InlineData(int.MinValue, "F080000000")]
    public void SmallSignedNumbersTakeFewerBytes(int value, string bytes)
    {
        OctetsStream stream = new OctetsStream().compact_sint32(value);
        Assert.Equal(bytes, Convert.ToHexString(stream.getBytes()));
        Assert.Equal(value, stream.uncompact_sint32());
        Assert.True(stream.eos());
    }

    [Fact]
    public void ValuesAreWrittenHighestByteFirst()
    {
        OctetsStream stream = new OctetsStream().marshal(1).marshal((short)-2).marshal(1f).marshal(1d).marshal(new Octets([0x41, 0x42]));
        Assert.Equal("00000001FFFE3F8000003FF0000000000000000000024142", Convert.ToHexString(stream.getBytes()));
        Assert.Equal(1, stream.unmarshal_int());
        Assert.Equal(-2, stream.unmarshal_short());
        Assert.Equal(1f, stream.unmarshal_float());
        Assert.Equal(1d, stream.unmarshal_double());
        Assert.Equal("AB", stream.unmarshal_String());
    }

    [Theory]
    [InlineData("000000054142")]
    [InlineData("FFFFFFFF4142")]
    [InlineData("000000")]
    public void IncompleteBlockCanBeReadAgainLater(string received)
    {
        OctetsStream stream = new(new Octets(Convert.FromHexString(received)));
        stream.Begin();
        Assert.Throws<OctetsException>(stream.unmarshal_Octets);
        Assert.Equal(0, stream.Rollback().position());
    }

    [Theory, InlineData(16383, 20000, 16383), InlineData(16384, 3616, 0)]
    public void ReadBytesAreDroppedOnceItIsWorthIt(int read, int size, int position)
    {
        OctetsStream stream = new(new Octets(new byte[20000]));
        stream.position(read);
        stream.Commit();
        Assert.Equal((size, position), (stream.Size(), stream.position()));
    }

    [Theory]
    [InlineData("#o:buffer() .. '/' .. #o:getBytes()", "128/0")]
    [InlineData("o:replace('a\\0b'):getBytes():byte(3)", "98")]
    [InlineData("o:replaceByPos('abcd', 1, 2):getBytes()", "bc")]
    [InlineData("Octets.fromString('xyz'):getBytes()", "xyz")]
    [InlineData("o:setStringUnicode('é') or #o:getBytes() .. o:getStringUnicode()", "2é")]
    [InlineData("s:marshal_ulong('\\2\\1\\0\\0\\0\\0\\0\\0') or s:unmarshal_long():byte(1)", "2")]
    [InlineData("s:marshal_ulong(2 ^ 63) or s:unmarshal_ulong():byte(8)", "128")]
    [InlineData("s:marshal_long(-2) or s:unmarshal_long():byte(1)", "254")]
    [InlineData("s:marshal_uint(4294967295) or s:unmarshal_uint()", "4294967295")]
    [InlineData("s:marshal_int(-5) or s:unmarshal_int()", "-5")]
    [InlineData("s:compact_uint32(300):push_bytes('abc', 2):getBytes():sub(3)", "ab")]
    [InlineData("s:marshal_Octets(Octets.fromString('abc')) or s:unmarshal_Octets():getBytes()", "abc")]
    [InlineData("OctetsStream.OctetsStream2(Octets.fromString('abc')):unmarshal_byte()", "97")]
    [InlineData("OctetsStream.wrap(o:replace('abc')):getBytes() .. #o:getBytes()", "abc0")]
    [InlineData("select(2, pcall(s.unmarshal_int, s)):match('OctetsException')", "OctetsException")]
    public void ScriptsBuildAndReadMessages(string expression, string result)
    {
        using ScriptHost host = new();
        Assert.Equal(result, host.Run($"local o, s = Octets.Octets(), OctetsStream.OctetsStream(); return {expression}"));
    }
}
