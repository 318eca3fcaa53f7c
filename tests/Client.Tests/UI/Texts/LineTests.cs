using System.Text;
using Client.UI.Texts.Lines;
using Engine.UI.Fonts;

namespace Client.Tests.UI.Texts;

public sealed class LineTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData("a<b>x</b>c", "a|(<b>)|x:b|(</b>)|c")]
    [InlineData("<size=20><size=30>x</size>y</size>", "(<size=20>)|(<size=30>)|x:30|(</size>)|y:20|(</size>)")]
    [InlineData("<size=>x</size>", "(<size=>)|x:0|(</size>)")]
    [InlineData("<size=2a>x", "<size=2a>x")]
    [InlineData("<color=#12ab>x</color>", "(<color=#12ab>)|x|(</color>)")]
    [InlineData("<b><i>x</b></i>", "<b>|(<i>)|x:i|</b>:i|(</i>)")]
    [InlineData("x</i>", "x|</i>")]
    [InlineData("<B>x</B><u></><", "<B>x</B><u></><")]
    [InlineData("b>x</b>", "b>x|</b>")]
    [InlineData("<<b>x</b>", "<|(<b>)|x:b|(</b>)")]
    [InlineData("a\\tb\\<b>\\", "a|\t|b|<|b>|\\")]
    [InlineData("", "")]
    public void TagsWithCounterpartsSetTheLook(string text, string spans)
        => Assert.Equal(spans, string.Join('|', RichTextHelper.ParseSpans(text, bold: false, italic: false).Select(Describe)));

    [Fact]
    public void SlicesAreEqualWhenTheyReadTheSame()
    {
        RichTextSlice slice = new("a word", 2, 4);
        Assert.Equal(new("words", 0, 4), slice);
        Assert.True(slice.Equals("word"));
        Assert.False(slice.Equals("a word"));
    }

    [Theory]
    [InlineData("aaa bbb", 6, "aaa \vbbb")]
    [InlineData("aaaaaaa", 3, "aaa\vaaa\va")]
    [InlineData("aa    bb", 3, "aa    \vbb")]
    [InlineData("ab\ncd", 2, "ab\ncd")]
    [InlineData("我们好。", 3, "我们\v好。")]
    [InlineData("我们（好）", 3, "我们\v（好）")]
    [InlineData("go到家home", 4, "go到家\vhome")]
    [InlineData("", 4, "")]
    public void LinesEndWhereReadersExpectIt(string text, int width, string wrapped)
    {
        StringBuilder output = new();
        LineWrapper wrapper = new(output, width);
        foreach (char character in text)
            wrapper.Add(character, 1);
        Assert.Equal(wrapped, output.ToString());
    }

    [Theory]
    [InlineData("a<b", "a<material><</material>b")]
    [InlineData("<size=40>x</size>", "<size=40>x</size>")]
    [InlineData("<size=40></size>x", "<size=40></size>x")]
    public void MarkupReachesTheEngineWhole(string text, string processed)
    {
        using TextGeneratorEx generator = new(passThrough: false);
        Assert.True(generator.Generate(text, Settings(400f, 100f)));
        Assert.Equal(processed, generator.ProcessedText);
    }

    [Fact]
    public void BestFitIsTheLargestSizeThatFits()
    {
        using TextGeneratorEx generator = new(passThrough: false);
        TextSettings settings = Settings(200f, 90f) with { BestFit = true, BestFitMinSize = 8, BestFitMaxSize = 60 };
        string text = string.Concat(Enumerable.Repeat("words 和文字 ", 6));
        generator.Generate(text, settings);
        int size = generator.BestFitFontSize;
        Assert.InRange(size, 9, 59);
        Assert.True(generator.TextExtents.Height <= 90f);
        generator.Generate(text, settings with { BestFit = false, FontSize = size + 1 });
        Assert.True(generator.TextExtents.Height > 90f);
        generator.Generate(text, settings with { BestFitMaxSize = 3 });
        Assert.Equal(8, generator.BestFitFontSize);
    }

    private static TextSettings Settings(float width, float height) => new()
    {
        Font = Font.Default, FontSize = 20, RichText = true, Extents = new(width, height), VerticalOverflow = VerticalOverflow.Overflow,
    };

    private static string Describe(RichTextSpanInfo span)
    {
        string look = (span.Bold ? "b" : "") + (span.Italic ? "i" : "") + (span.Size >= 0 ? span.Size : "");
        return !span.IsText ? $"({span.Text})" : look.Length > 0 ? $"{span.Text}:{look}" : span.Text.ToString();
    }
}
