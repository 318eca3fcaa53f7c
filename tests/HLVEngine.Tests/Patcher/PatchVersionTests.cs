/*
 * Checks that text makes a version when it holds exactly three integers, with blanks and a plus
 * sign allowed, and that versions compare from the left part to the right. Text that doesn't parse
 * prints as "--" and sorts below 0.0.0.
 */
using HLVEngine.Patcher;

namespace HLVEngine.Tests.Patcher;

public sealed class PatchVersionTests
{
    [Theory]
    [InlineData("1.2.3", "1.2.3")]
    [InlineData(" 1 . +2. 3 ", "1.2.3")]
    [InlineData("1.2", "--")]
    [InlineData("1.2.3.4", "--")]
    [InlineData("1..3", "--")]
    [InlineData("1.2.99999999999", "--")]
    [InlineData("", "--")]
    public void OnlyThreeIntegersMakeAVersion(string text, string version) => Assert.Equal(version, PatchVersion.Parse(text).ToString());

    [Theory]
    [InlineData("1.2.3", "1.3.0")]
    [InlineData("1.2.3", "1.2.4")]
    [InlineData("1.9.9", "2.0.0")]
    [InlineData("none", "0.0.0")]
    public void OrderGoesPartByPart(string lower, string higher)
    {
        Assert.True(PatchVersion.Parse(lower) < PatchVersion.Parse(higher));
        Assert.False(PatchVersion.Parse(lower) > PatchVersion.Parse(higher));
    }
}
