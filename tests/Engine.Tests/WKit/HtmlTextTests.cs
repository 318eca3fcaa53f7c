/*
 * Checks how HtmlText.Read turns marked-up text into the shown text and notes colours, links and
 * pictures, whose places count characters of the shown text.
 */
using Engine.WKit.Html;

namespace Engine.Tests.WKit;

public sealed class HtmlTextTests
{
    /// <summary>
    /// A "&lt;" without a letter or a closing name after it is text, as is a tag cut short by
    /// another "&lt;". Entities are decoded once: "&amp;amp;lt;" becomes "&amp;lt;".
    /// </summary>
    [Theory]
    [InlineData("a<b", "a<b")]
    [InlineData("a <b>c</b>", "a c")]
    [InlineData("1 < 2 > 0 <> </> <3>", "1 < 2 > 0 <> </> <3>")]
    [InlineData("&lt;font&gt; &amp;lt; &#65;&", "<font> &lt; A&")]
    [InlineData("x<br>y<br/>z", "x\ny\nz")]
    [InlineData("<font color=#ff0000>a<b</font>", "a<b")]
    [InlineData("<<<font color=#ff0000>a", "<<a")]
    [InlineData("", "")]
    public void OnlyTagsAreLeftOut(string html, string shown) => Assert.Equal(shown, new HtmlText().Read(html));

    [Fact]
    public void ColorsNestAndEndWithTheirTags()
    {
        HtmlText text = new();
        text.Read("</font>a<font color=#ff0000>b<font color='#00ff00'>c</font>d</font>e<font>f</font>");
        Color32 red = new(255, 0, 0), green = new(0, 255, 0);
        // An entry is made at each font tag even if the colour stays: the stray end tag gives
        // place 0, the font without a colour place 5.
        Assert.Equal([(0, null), (1, red), (2, green), (3, red), (4, null), (5, null), (6, null)], text.Colors);
    }

    /// <summary>
    /// The end is exclusive: "Sword" runs from 2 to 7. An open link ends with the text, and an href
    /// inside a quoted title doesn't count.
    /// </summary>
    [Theory]
    [InlineData("ab<a href=item:12>Sword</a>c", "item:12", 2, 7)]
    [InlineData("<a class=x href=\"a b\">c", "a b", 0, 1)]
    [InlineData("<a title=' href=no' href='&quot;y'><font color=#00ff00>c</font></a>", "\"y", 0, 1)]
    [InlineData("<a>c</a>", "", 0, 1)]
    public void LinksKnowWhatTheyStandFor(string html, string param, int start, int end)
    {
        HtmlText text = new();
        text.Read(html);
        HtmlLink link = Assert.Single(text.Links);
        Assert.Equal((param, start, end), (link.Param, link.Start, link.End));
        Assert.Equal(html.Contains("font") ? new Color32(0, 255, 0) : null, link.Color);
    }

    [Fact]
    public void ATextHasOnlySoManyParts()
    {
        HtmlText text = new();
        text.Read(string.Concat(Enumerable.Repeat("<a href=x>y</a><img src=z>", 1000)));
        Assert.Equal((64, 64), (text.Links.Count, text.Pictures.Count));
    }
}
