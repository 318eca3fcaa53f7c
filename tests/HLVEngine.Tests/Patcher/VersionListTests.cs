/*
 * Checks how VersionList writes, reads and searches patch archives. One test compares the exact
 * text and sends it through Parse and back, one compares the archives FindArchives picks between
 * two versions, and one feeds Parse texts that it must refuse.
 */
using HLVEngine.Patcher;

namespace HLVEngine.Tests.Patcher;

public sealed class VersionListTests
{
    private static readonly string Hash = new('0', 32);

    [Fact]
    public void ListSurvivesItsFileAndIsOrderedByNumbers()
    {
        // Given newest first on purpose: sorted as text, 1.2.10 would stay ahead of 1.2.9, so only
        // a numeric comparison yields the expected order.
        VersionList list = new("isle", [new("1.2.10-1.3.0", Hash, 5), new("1.2.9-1.2.10", Hash, 7)]);
        string text = $"Version:    1.3.0/1.2.9\nProject:    isle\n1.2.9-1.2.10    {Hash}    7\n1.2.10-1.3.0    {Hash}    5\n";
        Assert.Equal(text, list.ToString().ReplaceLineEndings("\n"));
        // Parse has to accept CRLF; the output's line ends are normalised so the comparison holds
        // on each platform.
        Assert.Equal(text, VersionList.Parse(text.ReplaceLineEndings("\r\n")).ToString().ReplaceLineEndings("\n"));
        Assert.Equal("Version:    0.0.0/0.0.0\nProject:    isle\n", new VersionList("isle", []).ToString().ReplaceLineEndings("\n"));
    }

    [Theory]
    [InlineData("1.0.0", "1.0.3", "1.0.0-1.0.2 1.0.2-1.0.3")] // two steps in one archive are smaller than each alone
    [InlineData("1.0.1", "1.0.3", "1.0.1-1.0.2 1.0.2-1.0.3")]
    [InlineData("1.0.3", "1.0.3", "")]
    [InlineData("0.9.0", "1.0.3", null)]
    public void WayWithTheFewestBytesIsTaken(string from, string to, string? way)
    {
        // From 1.0.0 to 1.0.3 the single steps cost 5+5+5=15 bytes, the double step 8+5=13.
        VersionList list = new("isle", [new("1.0.0-1.0.1", Hash, 5), new("1.0.1-1.0.2", Hash, 5), new("1.0.2-1.0.3", Hash, 5), new("1.0.0-1.0.2", Hash, 8)]);
        List<PatchArchiveEntry>? found = list.FindArchives(PatchVersion.Parse(from), PatchVersion.Parse(to));
        // Keeps null (no way) apart from an empty list (already there), which joins to "".
        Assert.Equal(way, found is null ? null : string.Join(' ', found.Select(archive => archive.versionRange)));
    }

    /// <summary>
    /// The last size still fits a 64-bit integer, so parsing the number alone wouldn't refuse it.
    /// Assert.Throws wants exactly InvalidDataException, so a FormatException that escapes Parse
    /// fails too.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("Version:    1.0.1/1.0.0")]
    [InlineData("Version:    1.0.1\nProject:    isle")]
    [InlineData("Version:    1.0.1/1.0.0\nProject:    isle\n1.0.0-1.0.1    12    5")]
    [InlineData("Version:    1.0.1/1.0.0\nProject:    isle\n../1.0.0-1.0.1    00000000000000000000000000000000    5")]
    [InlineData("Version:    1.0.1/1.0.0\nProject:    isle\n1.0.0-1.0.1    00000000000000000000000000000000    -5")]
    [InlineData("Version:    1.0.1/1.0.0\nProject:    isle\n1.0.0-1.0.1    00000000000000000000000000000000    0")]
    [InlineData("Version:    1.0.1/1.0.0\nProject:    isle\n1.0.0-1.0.1    00000000000000000000000000000000    9000000000000000000")]
    public void OtherTextsAreRefused(string text) => Assert.Throws<InvalidDataException>(() => VersionList.Parse(text));
}
