/*
 * Checks how GameUpdater and VersionFile read the server's version file: preview and evaluation
 * switches, versions for a region, incomplete entries and oversized XML. The tests build the XML
 * around Rest and hand it straight to the parser, so no server is needed. The preview test also
 * compares it with the program version in a local file, which Dispose deletes.
 */
using System.Xml;
using System.Xml.Linq;
using Client.Update.Program;
using Engine.Assets;

namespace Client.Tests.Update.Program;

public sealed class GameUpdaterTests : IDisposable
{
    /// <summary>
    /// Continues a start tag that the caller has opened, and ends it; the caller also has to close
    /// the element.
    /// </summary>
    private const string Rest = """
        compatible_version="1" minimum_resource_version="1.0.0"><description name="" content="" /><update method="msg" /><maintenance /><resource_update address="" />
        """;

    private readonly World _world = new();

    private static string LocalVersionFile => Path.Combine(AppPaths.StreamingAssets, "config", "local_version.xml");

    public GameUpdaterTests() => Directory.CreateDirectory(Path.GetDirectoryName(LocalVersionFile)!);

    public void Dispose()
    {
        _world.Dispose();
        File.Delete(LocalVersionFile);
    }

    /// <summary>
    /// The preview starts if preview_version equals the local version, as 150 does and 149 doesn't.
    /// The value 1 turns it on for 150 too, but not for a local version that is no number.
    /// Evaluation is then read from the element in use, which is why the first row gives false.
    /// </summary>
    [Theory]
    [InlineData("150", "preview_version='150' evaluation='true'", "", true, false)]
    [InlineData("149", "preview_version='150' evaluation='true'", "", false, true)]
    [InlineData("150", "preview_version='0'", "evaluation='true'", false, false)]
    [InlineData("150", "preview_version='1'", "evaluation='true'", true, true)]
    [InlineData("none", "preview_version='1'", "", false, false)]
    public void PreviewStartsWithTheProgramVersionThatTheServerNames(string local, string normal, string preview, bool isPreview, bool isEvaluation)
    {
        File.WriteAllText(LocalVersionFile, $"""<program value="{local}" />""");
        GameUpdater.Note(VersionFile.Parse($"<version value='1' {normal} {Rest}<preview value='1' {preview} {Rest}</preview></version>", ""));
        Assert.Equal((isPreview, isEvaluation), (GameUpdater.GetPreviewSwitch(), GameUpdater.GetEvaluationMode()));
    }

    [Fact]
    public void SpecialRegionMayHaveAVersionOfItsOwn()
    {
        string text = $"<version value='1' {Rest}<east value='2' {Rest}</east></version>";
        Assert.Equal(2, VersionFile.Parse(text, "east").Newest.value);
        Assert.Equal(1, VersionFile.Parse(text, "west").Newest.value);
    }

    /// <summary>
    /// Null removes the attribute altogether; "12b" only begins like a number.
    /// </summary>
    [Theory]
    [InlineData("value", null)]
    [InlineData("compatible_version", null)]
    [InlineData("value", "12b")]
    public void IncompleteVersionIsRefused(string attribute, string? value)
    {
        XElement version = XElement.Parse($"<version value='1' {Rest}</version>");
        version.SetAttributeValue(attribute, value);
        Assert.Throws<InvalidDataException>(() => GameUpdater.ParseProgramVersionInfo(version));
    }

    [Fact]
    public void AnswerThatTakesMinutesToReadIsRefusedEarly()
    {
        const int many = 200_000;
        string nested = string.Concat(Enumerable.Repeat("<a>", many)) + string.Concat(Enumerable.Repeat("</a>", many));
        // The messages are compared because any malformed text would throw an XmlException; these
        // must come from the limits on depth and attributes.
        Assert.Contains("nested too deeply", Assert.Throws<XmlException>(() => VersionFile.Parse(nested, "")).Message);
        string wide = $"<a {string.Join(' ', Enumerable.Range(0, many).Select(i => $"a{i}=''"))} />";
        Assert.Contains("too many attributes", Assert.Throws<XmlException>(() => VersionFile.Parse(wide, "")).Message);
    }
}
