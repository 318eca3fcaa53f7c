/*
 * Tests what chat markup needs from the rest of the client: clicks on links that reach Lua,
 * pictures loaded for a text, and text widths. HtmlTextSetup.Init runs before each test and fills
 * HtmlTextSettings.Current, through which the tests add items and load images. Bundles come from a
 * ResourceWorld, and the Lua side is read back through ScriptHost.
 */
using Client.Chat.Markup;
using Client.Res.Bundles;
using Client.Tests.Lua;
using Client.Tests.Res;
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.WKit.Html;

namespace Client.Tests.Chat.Markup;

public sealed class HtmlLinkTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly ScriptHost _host = new();

    public HtmlLinkTests() => HtmlTextSetup.Init();

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void ScriptsHearOfAClickOnALink()
    {
        // Joins the self table's name, the object's name and the parameter, so a single string
        // shows that all three arrived and in which order.
        _host.Run("""
            VXChatUtility.SetMsgTable({ OnClickHTML = function(self, object, param) clicked = self.name .. object.Name .. param end }, { name = "self " })
            """);
        GameObject part = new("link ");
        HtmlTextSettings.Current.AddItem(part).param = "item:12";
        part.SendMessage("OnClick"); // a warning: it is no link yet
        Assert.Equal("nil", _host.Run("return clicked"));
        part.AddComponent<WKitLinkText>();
        part.SendMessage("OnClick");
        Assert.Equal("self link item:12", _host.Run("return clicked"));
        Assert.Empty(_host.Errors);
    }

    /// <summary>
    /// The name before the last extension decides, in upper or lower case. The last three rows are
    /// refused for the form of the path, although the bundle they point to is there.
    /// </summary>
    [Theory]
    [InlineData("a.png.qvrext", true)]
    [InlineData("A.PNG.qvrext", true)]
    [InlineData("faces/smile.qvrext", true)]
    [InlineData("a.txt.qvrext", false)]
    [InlineData("a.txt.qvrext/", false)]
    [InlineData("a.txt.qvrext/\\.", false)]
    [InlineData("b/../a.png.qvrext", false)]
    [InlineData("/a.png.qvrext", false)]
    [InlineData("file:a.png.qvrext", false)]
    public void OtherPlayersTextsLoadOnlyPicturesOfTheGame(string path, bool isLoaded)
    {
        byte[] picture = [0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 1, 0, 24, 0, 255, 255, 255]; // one white pixel
        _world.Write("a.png.qvrext", "a.tga", picture);
        _world.Write("faces/smile.qvrext", "smile.tga", picture);
        _world.Write("a.txt.qvrext", "a.txt", "a secret");
        Assert.Equal(isLoaded, HtmlTextSettings.Current.ImageLoader!(path) is not null);
        // A refused path must not even be loaded: the cache stays empty, so the loader checks the
        // path first and not the asset it got.
        Assert.Equal(isLoaded ? 1 : 0, ResourceCache.CountCachedAssets(static _ => true));
    }

    [Fact]
    public void WidthOfATextIsThatOfItsCharacters()
    {
        Text text = new GameObject("text").AddComponent<Text>();
        // The glyph has to be asked for before its measures can be read.
        text.Font!.RequestCharacters("W");
        Assert.True(text.Font.TryGetCharacter('W', out CharacterInfo info));
        Assert.Equal(3 * info.Advance, VXChatUtility.GetStringWidthByFont(text, "WWW"));
        Assert.Equal(0, VXChatUtility.GetStringWidthByEmojiFont(text, ""));
    }
}
