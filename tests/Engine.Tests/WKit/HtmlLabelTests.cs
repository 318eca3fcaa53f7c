/*
 * Drives an HTML label through a Toolkit, as a user would, and looks at the child parts that the
 * label makes for links and pictures. A test sets the text, runs frames so that the parts come
 * into being, and then reads them or feeds pointer input at places worked out from their
 * transforms. The constructor fills settings that are shared through HtmlTextSettings.Current, and
 * a click comes back by way of the message name set there.
 */
using Engine.Input;
using Engine.Rendering;
using Engine.Rendering.Textures;
using Engine.UI.Fonts;
using Engine.WKit.Html;
using Engine.WKit.Tweens;
using Engine.WKit.Widgets;

namespace Engine.Tests.WKit;

public sealed class HtmlLabelTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so label and toolkit start afresh and
    /// Dispose ends them.
    /// </summary>
    private readonly Toolkit _toolkit = new();
    private readonly WKHtmlLabel _label;

    public HtmlLabelTests()
    {
        _label = Toolkit.Add<WKHtmlLabel>(_toolkit.Root.Transform);
        (_label.Font, _label.FontSize, _label.Overflow) = (Font.Default, 20, LabelOverflow.ResizeHeight);
        (_label.Width, _label.Pivot) = (400, WKPivot.TopLeft);
        _label.Alignment = Engine.UI.Layout.TextAnchor.UpperLeft;
        // The label finds the receiver's method by this name alone; nameof keeps the two together
        // when the method is renamed.
        HtmlTextSettings.Current.LinkClickMessage = nameof(LinkReceiver.OnLink);
        HtmlTextSettings.Current.LinkHoverColor = Color.Red;
        HtmlTextSettings.Current.LinkPressedFactor = 0.5f;
    }

    /// <summary>
    /// Searched anew at each use, since a new text replaces the parts. The label is a WKLabel too
    /// and would be found among its children, and destroyed parts are dropped.
    /// </summary>
    private WKLabel[] Links => [.. _label.GetComponentsInChildren<WKLabel>().Where(part => part != _label && part.Exists())];

    public void Dispose() => _toolkit.Dispose();

    [Fact]
    public void LinkIsClickedWhereItIsSeenOnEachOfItsLines()
    {
        LinkReceiver receiver = _label.GameObject.AddComponent<LinkReceiver>();
        _label.Text = "Who wants to buy my <a href=item:12>very sharp and really quite well kept old sword</a> today?";
        _toolkit.Frames(2);
        WKLabel[] links = Links;
        Assert.Equal(2, links.Length);
        // The space at which the line breaks belongs to neither piece, so joining with one space
        // gives the link's text back.
        Assert.Equal("very sharp and really quite well kept old sword", string.Join(' ', links.Select(link => link.Text)));
        foreach (WKLabel link in links)
        {
            Vector3 position = link.Transform.Position;
            // One interface unit is 2/1080 in the world at a height of 1080, so 540 turns world
            // units into pixels.
            Vector2 corner = Toolkit.Middle + new Vector2(position.X, position.Y) * 540f;
            // Three pixels left of the piece is outside it, while three pixels before its right
            // edge, below, is inside.
            _toolkit.Click(corner + new Vector2(-3f, -5f));
            Assert.Empty(receiver.Clicks);
            _toolkit.Click(corner + new Vector2(link.Width - 3f, -5f));
            Assert.Equal(["item:12"], receiver.Clicks);
            receiver.Clicks.Clear();
        }
    }

    [Fact]
    public void HebrewLinkStandsWhereItsLettersAre()
    {
        _label.Text = "buy <a href=x>אבגד</a> now";
        _toolkit.Frames(2);
        float place = Links[0].Transform.LocalPosition.X;
        _label.Text = "buy <a href=x>abcd</a> now";
        _toolkit.Frames(2);
        // Only "buy " stands before the link in a left-aligned line, so its left edge must not
        // depend on the direction of its letters.
        Assert.Equal(place, Links[0].Transform.LocalPosition.X);
    }

    [Fact]
    public void AllPiecesOfALinkChangeTheirColorTogether()
    {
        _label.Width = 100;
        _label.Text = "<a href=x><font color=#0000ff>a link that is too long for one line</font></a>";
        _toolkit.Frames(2);
        Vector3 position = Links[0].Transform.Position;
        Vector2 point = Toolkit.Middle + new Vector2(position.X, position.Y) * 540f + new Vector2(5f, -5f);
        _toolkit.Feed(InputEvent.MouseMoved(point));
        _toolkit.Frames(20);
        Assert.All(Links, link => Assert.Equal(Color.Red, link.Color));
        // The press carries no position and lands where the pointer was last moved. The frames
        // after it let the colour change run out.
        _toolkit.Feed(InputEvent.MouseDown(0));
        _toolkit.Frames(20);
        // The pressed colour is the link's own blue times the factor 0.5, not the red of hovering.
        Assert.All(Links, link => Assert.Equal(new Color(0f, 0f, 0.5f), link.Color));
        _toolkit.Feed(InputEvent.MouseUp(0));
        _toolkit.Feed(InputEvent.MouseMoved(Vector2.Zero));
        _toolkit.Frames(20);
        Assert.All(Links, link => Assert.Equal(Color.Blue, link.Color));
    }

    [Fact]
    public void LinkOverThousandsOfLinesCostsLittle()
    {
        // The link is never closed and so runs on to the end of the text.
        _label.Text = "<a href=x>" + string.Concat(Enumerable.Repeat("a<br>", 3000));
        _toolkit.Frames(2);
        // One piece for each line would make 3000; the label has to stop far earlier, yet cover at
        // least 64.
        Assert.InRange(Links.Length, 64, 200);
    }

    [Fact]
    public void PicturesStandInTheirGap()
    {
        HtmlTextSettings.Current.ImageLoader = path => path == "a.png" ? Texture2D.White : null;
        _label.Text = "x<img src=a.png>y<img src=b.png>";
        _toolkit.Frames();
        WKTexture picture = Assert.Single(_label.GetComponentsInChildren<WKTexture>());
        // The picture takes the font size, 20, as its width and height. The one the loader doesn't
        // find gives no part.
        Assert.Equal((20, 20), (picture.Width, picture.Height));
        Assert.InRange(picture.Transform.LocalPosition.X, 15f, 25f);
    }

    [Fact]
    public void CopiesAndNewTextsReplaceTheParts()
    {
        _label.Text = "<a href=1>a</a>";
        _toolkit.Frames(2);
        // The shown letter stays the same and only the target differs, which must still replace
        // the part.
        _label.Text = "<a href=2>a</a>";
        _toolkit.Frames(2);
        Assert.Equal("2", Assert.Single(_label.GetComponentsInChildren<WKHtmlItem>()).param);
        GameObject copy = _label.GameObject.Clone();
        _toolkit.Frames(2);
        // A clone could carry the old part along and add its own, which would make two.
        Assert.Single(copy.GetComponentsInChildren<WKHtmlItem>());
        Assert.Single(_label.GetComponentsInChildren<WKHtmlItem>());
        _label.Enabled = false;
        _toolkit.Frames();
        Assert.Empty(_label.GetComponentsInChildren<WKHtmlItem>());
        _label.Enabled = true;
        _toolkit.Frames();
        Assert.Single(_label.GetComponentsInChildren<WKHtmlItem>());
    }

    [Fact]
    public void WhatHasNoColorIsLeftAlone()
    {
        UIButtonColorExt colors = new GameObject("plain").AddComponent<UIButtonColorExt>();
        colors.OnHover(true);
        // Without a widget there is no colour to change, so the component turns itself off and
        // adds no tween.
        Assert.False(colors.Enabled);
        Assert.Null(colors.GetComponent<WKTweenColor>());
        WKTexture area = _toolkit.AddArea(0, 0, 10, 10);
        colors = area.GameObject.AddComponent<UIButtonColorExt>();
        Assert.Equal(Color.White, colors.defaultColor);
        // With no targets left, a press has nothing to colour, not even the widget on the same
        // object.
        colors.tweenTargets.Clear();
        colors.OnPress(true);
        _toolkit.Frames(20);
        Assert.Equal(Color.White, area.Color);
    }

    private sealed class LinkReceiver : ScriptComponent
    {
        public List<string> Clicks { get; } = [];

        public void OnLink(WKitLinkText link) => Clicks.Add(link.GetComponent<WKHtmlItem>()!.param);
    }
}
