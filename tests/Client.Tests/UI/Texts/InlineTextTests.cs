using Client.UI.Texts.Inline;
using Engine.Assets;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.Tests.UI.Texts;

public sealed class InlineTextTests : IDisposable
{
    private const string Emoji = "name\tkey\t\tx\ty\tsize\n{smile}\t[a1]\t\t0.5\t0.25\t0.125\nbroken\n{wave}\t[a2]\t\t0\t0\t0.125\n";

    private readonly ScriptedPanel _panel = new();
    private readonly InlineText _text;

    public InlineTextTests()
    {
        GameObject line = new("line", typeof(InlineText));
        line.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        _text = line.GetComponent<InlineText>()!;
        _text.RectTransform.SizeDelta = new(400f, 200f);
        _text.FontSize = 20;
        _text.overrideEmojiContent = new(System.Text.Encoding.UTF8.GetBytes(Emoji));
        _text.emojiScale = 0f;
        _text.emojiOffset = default;
        _panel.Name(line);
        _panel.Scripts.Run("line = line:GetComponent('InlineText') line:RegisterHrefClickEvent(function(...) note(...) end)");
    }

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData("Go [0#1#2#3#item#Sword] now", "Go [Sword] now", "0 1 2 3 item Sword")]
    [InlineData("[8#1#2#-3#d#Bob]", "Bob", "8 1 2 -3 d Bob")]
    [InlineData("[###3#a#b]", "[b]", "0 0 0 3 a b")]
    [InlineData("[8####]#]]", "]", "8 0 0 0 ] ]")]
    [InlineData("Hi [-1#0#0#0#x#y]!", "Hi !", "")]
    [InlineData("[#####]", "[#####]", "")]
    [InlineData("[-#0#0#0#x#y]", "[-#0#0#0#x#y]", "")]
    [InlineData("[0#-1#0#0#x#y]", "[0#-1#0#0#x#y]", "")]
    [InlineData("[0#1#0#99999999999#x#y][8####x#z]", "[0#1#0#99999999999#x#y]z", "8 0 0 0 x z")]
    public void LinksShowTheirTextAndGiveTheRestToWhoeverClicks(string markup, string shown, string clicked)
    {
        _text.Content = markup;
        _panel.Frames();
        List<HrefInfo> links = [];
        Assert.Equal(shown, HrefParser.Parse(markup, links));
        if (clicked.Length == 0)
        {
            Assert.Empty(links);
            return;
        }
        ClickMiddleOf(links[0]);
        Assert.Equal(clicked, _panel.Heard);
        Assert.Empty(_panel.Scripts.Errors);
    }

    [Fact]
    public void LinkIsClickableWhereItIsSeenOnEachOfItsLines()
    {
        _text.RectTransform.SizeDelta = new(150f, 200f);
        _text.Content = "[a1][a1][a1][8#0#0#0#d#many words over three lines of text]";
        _panel.Frames();
        Rect first = SeenOf("many"), last = SeenOf("text");
        Assert.True(first.YMin > last.YMax + 5f);
        foreach (Rect word in (Rect[])[first, last])
        {
            _panel.Click(word.Center.X, word.Center.Y);
            Assert.Equal("8 0 0 0 d many words over three lines of text", _panel.Heard);
        }
        _panel.Click(first.XMin - 10f, first.Center.Y); // an emoji
        _panel.Click(last.XMax + 10f, last.Center.Y);
        Assert.Equal("", _panel.Heard);
    }

    [Fact]
    public void EmojiIsASquareInTheLine()
    {
        _text.Content = "a[a1]b [zz]";
        _panel.Frames();
        UIVertex[] emoji = QuadOf(1);
        Assert.Equal(20f, emoji[1].Position.X - emoji[0].Position.X, 0.01f);
        Assert.Equal(20f, emoji[0].Position.Y - emoji[3].Position.Y, 0.01f);
        Assert.InRange(QuadOf(2)[0].Position.X - emoji[1].Position.X, 0f, 4f);
        Assert.InRange(emoji[0].TexCoord2.X, 0.5f, 0.51f);
        Assert.InRange(emoji[0].TexCoord2.Y, 0.36f, 0.375f);
        Assert.Equal(default, QuadOf(4)[0].TexCoord2); // nobody knows [zz]
        _text.RichText = false;
        _panel.Frames();
        Assert.Equal(default, QuadOf(1)[0].TexCoord2);
    }

    [Fact]
    public void LinesAreFullWithEmoji()
    {
        _text.RectTransform.SizeDelta = new(100f, 400f);
        _text.Content = string.Concat(Enumerable.Repeat("[a1]", 12));
        _panel.Frames();
        for (int i = 0; i < 12; i++)
            Assert.Equal(i % 5 * 20f - 50f, QuadOf(i)[0].Position.X, 0.01f);
    }

    [Fact]
    public void ListenerMayChangeTheTextThatWasClicked()
    {
        _panel.Scripts.Run("line:RegisterHrefClickEvent(function(...) note('clicked') line.Content = 'gone' end)");
        _text.Content = "[0#0#0#0#d#one]";
        _panel.Frames();
        Rect link = SeenOf("one");
        _panel.Click(link.Center.X, link.Center.Y);
        _panel.Click(link.Center.X, link.Center.Y);
        Assert.Equal("clicked", _panel.Heard);
    }

    [Theory, InlineData("["), InlineData("[1"), InlineData("[1#1#1#1#a#"), InlineData("[a1"), InlineData("#"), InlineData("[1#1#1#1#"), InlineData("<")]
    public void AnyTextIsShown(string repeated)
    {
        _text.Content = string.Concat(Enumerable.Repeat(repeated, 300)) + "]";
        _text.RectTransform.SizeDelta = new(3f, 3f);
        _panel.Frames(2);
        Assert.Empty(_panel.Scripts.Errors);
    }

    private UIVertex[] QuadOf(int character)
    {
        UIMesh mesh = new();
        _text.PopulateMesh(mesh);
        return mesh.Vertices.Slice(character * 4, 4).ToArray();
    }

    private Rect SeenOf(string word)
    {
        List<HrefInfo> links = [];
        int start = HrefParser.Parse(_text.Content, links).Replace("[a1]", "\uFFFC").IndexOf(word, StringComparison.Ordinal);
        UIVertex[] first = QuadOf(start), last = QuadOf(start + word.Length - 1);
        return Rect.FromMinMax(new(first[0].Position.X, first[3].Position.Y), new(last[1].Position.X, first[0].Position.Y));
    }

    private void ClickMiddleOf(HrefInfo link)
    {
        UIVertex[] quad = QuadOf((link.Start + link.End) / 2);
        Vector3 middle = (quad[0].Position + quad[2].Position) / 2f;
        _panel.Click(middle.X, middle.Y);
    }
}
