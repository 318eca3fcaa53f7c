/*
 * Checks the quads, lines and character positions that a TextGenerator makes of a text. The tests
 * call Generate with settings from the Settings helper and then read the results from the
 * generator, which keep their place until the next Generate. An index into the text is also an
 * index into the characters, and times four into the vertices, so tags and other hidden units
 * still take up their place. At size 20 a line is 24 high and a Chinese character 20 wide, which
 * most expected numbers rest on.
 */
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.UI.Layout;

namespace Engine.Tests.UI;

public sealed class TextGeneratorTests : IDisposable
{
    private readonly World _world = new();
    private readonly TextGenerator _generator = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("")]
    [InlineData("Go now")]
    [InlineData("two\nlines\n")]
    [InlineData("a <b>bold</b> <size=30>large</size> <color=#ff0000>word</color>")]
    [InlineData("升级成功，获得 <color=red>100</color> 金币！")]
    [InlineData("a pair \U0001F600 of units")]
    public void EveryUnitOfTheTextHasItsQuadAndOneFollows(string text)
    {
        Assert.True(_generator.Generate(text, Settings(300f)));
        // Units are UTF-16 units, so the pair in the last text counts as two: 18 units give (18 +
        // 1) * 4 = 76 vertices. An empty text still has the one quad that follows.
        Assert.Equal((text.Length + 1) * 4, _generator.VertexCount);
        Assert.Equal(text.Length, _generator.VisibleCharacterCount);
    }

    /// <summary>
    /// The tag asks for the largest int. The height must come out large but bounded, without an
    /// overflow.
    /// </summary>
    [Fact]
    public void NoTagMakesATextLargerThanLettersGet()
        => Assert.InRange(_generator.GetPreferredHeight("<size=2147483647>x\uFFFC</size>", Settings(300f)), 500f, 2000f);

    [Fact]
    public void QuadsRunClockwiseFromTheUpperLeftAndHiddenUnitsHaveNoSize()
    {
        _generator.Generate("A <b>B</b>", Settings(300f));
        for (int i = 0; i < _generator.VisibleCharacterCount; i++)
        {
            UIVertex[] quad = _generator.Vertices.Slice(i * 4, 4).ToArray();
            // Only A at 0 and B at 5 are drawn; the space and the units of the tags have their
            // four vertices in one point.
            bool isSeen = i is 0 or 5;
            Assert.Equal(isSeen, quad[0].Position.X < quad[1].Position.X && quad[1].Position.Y > quad[2].Position.Y);
            Assert.Equal((quad[0].Position.X, quad[2].Position.X), (quad[3].Position.X, quad[1].Position.X));
            if (!isSeen)
                Assert.Single(quad.Select(vertex => vertex.Position).Distinct());
        }
    }

    [Theory]
    [InlineData("<b>x", "<b>x")]
    [InlineData("x</i>", "x</i>")]
    [InlineData("<u>x</u>", "<u>x</u>")]
    [InlineData("<b><i>x</b></i>", "<b>x</b>")]
    [InlineData("a<material><</material>b", "a<b")]
    [InlineData("1 < 2 <b>yes</b>", "1<2yes")]
    public void OnlyMatchedTagsDisappear(string text, string seen)
    {
        _generator.Generate(text, Settings(1000f));
        // A unit counts as drawn if its first and third vertices differ. Spaces have empty quads
        // too, which is why they are missing from the expected text of the last case. In the
        // crossed case the i pair matches and goes, while the b tags find no partner and stay as
        // text.
        string drawn = string.Concat(text.Where((_, i) => _generator.Vertices[i * 4].Position != _generator.Vertices[i * 4 + 2].Position));
        Assert.Equal(seen, drawn);
    }

    [Fact]
    public void ChineseWrapsBetweenCharactersButNotBeforeClosingMarks()
    {
        const string text = "一二三四五六七，八九十";
        _generator.Generate(text, Settings(7f * 20f + 1f));
        // Seven characters fit into 141, but the comma is the eighth and must not begin a line, so
        // the character before it moves down as well. In the second text a line begins after the
        // space at which it was broken.
        Assert.Equal([0, 6], _generator.Lines.ToArray().Select(line => line.Start));
        _generator.Generate("aaa bbb ccc", Settings(60f));
        Assert.Equal([0, 4, 8], _generator.Lines.ToArray().Select(line => line.Start));
    }

    [Theory]
    [InlineData("Ann: אבג 12.5 דה! ok", "Ann: הד 12.5 גבא! ok")]
    [InlineData("<b>אב</b> גד", "דג בא")]
    [InlineData("x אב (גד) y", "x )דג( בא y")] // each bracket is drawn as its mirror image
    [InlineData("א:) (ב) y", ")ב( ):א y")] // the first one closes nothing
    [InlineData("5 אב? 15:30", "5 15:30 ?בא")]
    [InlineData("אב 03/01/2027, 1,600.50 50% y", "50% 1,600.50 ,03/01/2027 בא y")]
    [InlineData("אב 050-123-4567 (₪5)!", ")₪5( 050-123-4567 בא!")]
    [InlineData("אב -3 y 4", "3- בא y 4")]
    [InlineData("אב\u200E 5 y", "בא 5 y")] // a mark that ends them
    public void ArabicAndHebrewReadFromTheRight(string text, string seen)
    {
        _generator.Generate(text, Settings(1000f));
        TextCharacter[] characters = _generator.Characters.ToArray();
        // Sorting by X gives the text as the eye meets it from the left. Width is used here
        // instead of the quads, because spaces have a width and tags have none. Numbers keep their
        // own order inside a run that reads from the right: 15:30 stands to the left of the
        // letters before it, but is not turned round.
        Assert.Equal(seen, string.Concat(text.Index().Where(letter => characters[letter.Index].Width > 0f)
            .OrderBy(letter => characters[letter.Index].Position.X).Select(letter => letter.Item)));
        // A mirrored bracket has its texture coordinates swapped, so its left vertex has the
        // larger X in the texture.
        Assert.All(text.Index().Where(letter => letter.Item is '(' or ')'), bracket
            => Assert.True(_generator.Vertices[bracket.Index * 4].TexCoord.X > _generator.Vertices[bracket.Index * 4 + 1].TexCoord.X));
    }

    [Theory]
    [InlineData(TextAnchor.UpperLeft, 0f, 100f)]
    [InlineData(TextAnchor.MiddleCenter, 1f, 62f)]
    [InlineData(TextAnchor.LowerRight, 2f, 24f)]
    public void AlignmentPlacesLinesInTheArea(TextAnchor alignment, float half, float top)
    {
        _generator.Generate("word", Settings(300f) with { Alignment = alignment, Extents = new(300f, 100f) });
        // Measured after Generate, whose characters and lines are read below, so measuring must
        // leave those as they are.
        float width = _generator.GetPreferredWidth("word", Settings(0f));
        Assert.Equal(MathF.Round((300f - width) / 2f * half), _generator.Characters[0].Position.X);
        // The top counts from the bottom of the area: one line of 24 in 100 gives 100, 50 + 12 =
        // 62, or 24.
        Assert.Equal(top, _generator.Lines[0].Top);
    }

    [Fact]
    public void CutOffTextHasFewerQuads()
    {
        string text = string.Join('\n', Enumerable.Repeat("line", 10));
        TextSettings settings = Settings(300f) with { Extents = new(300f, 50f), VerticalOverflow = VerticalOverflow.Truncate };
        _generator.Generate(text, settings);
        // Two lines take 48 of the 50. They hold 10 units with their line breaks, and one more
        // quad follows.
        Assert.Equal(2, _generator.LineCount);
        Assert.Equal((10 + 1) * 4, _generator.VertexCount);
        _generator.Generate(text, settings with { VerticalOverflow = VerticalOverflow.Overflow });
        Assert.Equal(10, _generator.LineCount);
    }

    [Theory, InlineData(HorizontalOverflow.Wrap), InlineData(HorizontalOverflow.Overflow)]
    public void EndlessTextIsCutOffButItsTagsStillCount(HorizontalOverflow overflow)
    {
        TextSettings settings = Settings(300f) with { HorizontalOverflow = overflow };
        _generator.Generate($"<b>{new string('m', 500_000)}</b>", settings);
        Assert.Equal(TextLayout.LongestText, _generator.VisibleCharacterCount);
        // The first unit is the bracket of the opening tag. It is hidden only if the closing tag,
        // far behind the cut, has been matched.
        Assert.Equal(_generator.Vertices[0].Position, _generator.Vertices[2].Position);
        _generator.Generate("word", settings);
        Assert.Equal(4, _generator.VisibleCharacterCount);
    }

    [Fact]
    public void BestFitIsTheLargestSizeThatFits()
    {
        TextSettings settings = Settings(100f) with { Extents = new(100f, 24f), BestFit = true, BestFitMinSize = 5, BestFitMaxSize = 80 };
        _generator.Generate("升级", settings);
        // Size 20 makes a line of 24, the full height. The 13 characters below fit in one line at
        // 7 (91 wide) and in two lines of ten at 10; the 500 fit at no allowed size, so the
        // smallest is used.
        Assert.Equal(20, _generator.BestFitFontSize);
        _generator.Generate("这是一段很长的文字内容说明", settings);
        Assert.InRange(_generator.BestFitFontSize, 7, 10);
        _generator.Generate(new string('长', 500), settings);
        Assert.Equal(5, _generator.BestFitFontSize);
    }

    private static TextSettings Settings(float width)
        => new() { Font = Font.Default, FontSize = 20, RichText = true, Extents = new(width, 1000f), VerticalOverflow = VerticalOverflow.Overflow };
}
