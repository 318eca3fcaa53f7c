using Client.Net.Buffers;

namespace Client.Tests.Net.Buffers;

public sealed class OctetsTests
{
    [Theory, InlineData(0, 16), InlineData(16, 16), InlineData(17, 32), InlineData(16384, 16384), InlineData(16385, 32768)]
    public void CapacityDoublesFrom16(int needed, int capacity) => Assert.Equal(capacity, new Octets(needed).Capacity());

    [Fact]
    public void ContentMovesAndComesBack()
    {
        Octets octets = new([0, 1, 2, 3, 4, 5, 6]);
        Assert.Equal([0, 1, 5, 6], octets.Erase(2, 5).getBytes());
        Assert.Equal([0, 9, 9, 1, 5, 6], octets.insert(1, [9, 9]).getBytes());
        Assert.Equal([0, 9, 9, 0, 9, 9, 1, 5, 6], octets.insert(3, octets, 0, 3).getBytes());
        Assert.Equal([9, 1, 5], octets.replace(octets, 5, 3).getBytes());
        Assert.Equal([9, 1, 5, 0], octets.Clear().Resize(4).getBytes());
        Assert.Equal(16, octets.Clone().Capacity());
        Assert.Throws<ArgumentOutOfRangeException>(() => octets.Reserve((1 << 30) + 1));
    }

    [Theory]
    [InlineData(new byte[] { 0xFF }, new byte[] { 0, 0 }, -1)]
    [InlineData(new byte[] { 1, 2 }, new byte[] { 1, 5 }, -3)]
    [InlineData(new byte[0], new byte[0], 0)]
    public void ShorterBuffersComeFirst(byte[] left, byte[] right, int order)
    {
        Assert.Equal(order, new Octets(left).CompareTo(new Octets(right)));
        Assert.Equal(order == 0, new Octets(left).Equals(new Octets(right)));
    }

    [Fact]
    public void HashFollowsTheBytes()
    {
        Assert.Equal(1, new Octets().GetHashCode());
        Assert.Equal(31, new Octets([0]).GetHashCode());
        Assert.Equal(994, new Octets([1, 2]).GetHashCode());
    }
}
