/*
 * Checks the texts and numbers that float over things: HUDText and HUDText2 write with labels,
 * HUDNumber puts sprites side by side, and HUDText2 also imports bitmap fonts. Most tests add a
 * component to the root, give it entries, let time pass with Run and then read the labels or
 * sprites below the root. World time passes only in Run, so entries added between two calls of it
 * belong to the same moment. xUnit makes a new instance, and so a new world and clock, for each
 * test.
 */
using System.Text;
using Client.UI.Hud;
using Engine.Rendering.Textures;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Client.Tests.UI.Hud;

public sealed class ToolkitTextTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _root = new("root", typeof(WKRoot), typeof(WKPanel));

    public ToolkitTextTests() => Clock.UseSource(new FrameTime());

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Numbers of one sign that come together share a text: -5 and -7 give -12, while 5 and -7 stay
    /// apart. Halves go to the even neighbour, so 2.5 shows as +2 and 3.5 as +4, and a zero gets no
    /// text of its own.
    /// </summary>
    [Theory]
    [InlineData(new[] { -5f, -7f }, "-12")]
    [InlineData(new[] { 5f, -7f }, "+5 -7")]
    [InlineData(new[] { 2.5f }, "+2")]
    [InlineData(new[] { 3.5f, 0f }, "+4")]
    [InlineData(new[] { -2.5f }, "-2")]
    public void NumbersOfOneSignAreAddedUp(float[] numbers, string expected)
    {
        HUDText texts = _root.AddComponent<HUDText>();
        foreach (float number in numbers)
            texts.Add(number, Color.White, 1f);
        Assert.Equal(expected, Shown());
    }

    [Fact]
    public void WordsAndLateNumbersStandAlone()
    {
        HUDText texts = _root.AddComponent<HUDText>();
        texts.Add(5, Color.White, 1f);
        texts.Add("missed", Color.White, 1f);
        // After 1.1 seconds the first number, which stays for 1, takes no more additions although
        // its text is still shown; otherwise the result would be +10 missed.
        Run(1.1f);
        texts.Add(5d, Color.White, 1f); // as scripts have numbers
        Assert.Equal("+5 missed +5", Shown());
    }

    [Fact]
    public void TextRisesAfterItsStayAndIsUsedAgain()
    {
        HUDText texts = _root.AddComponent<HUDText>();
        Run(0.02f);
        texts.Add("first", Color.White, 1f);
        WKLabel label = Label();
        Run(0.9f);
        Assert.Equal((0f, 1f, 1f), (label.Transform.LocalPosition.Y, label.Transform.LocalScale.Y, label.Alpha));
        Run(3f);
        // The text was added 3.9 seconds ago and is 2.9 into its rise, almost at 400; 0.2 later it
        // is gone.
        Assert.InRange(label.Transform.LocalPosition.Y, 390f, 400f);
        Run(0.2f);
        Assert.False(texts.isVisible);
        Assert.Equal("", Shown());
        texts.Add("second", Color.White, 1f);
        Assert.Same(label, Label());
        label.GameObject.Destroy();
        Run(0.02f);
        Assert.False(texts.isVisible);
    }

    [Fact]
    public void ColumnGrowsUpwardsAndFreeTextsTakeNoRoomInIt()
    {
        HUDText2 texts = _root.AddComponent<HUDText2>();
        // A new text of the column lifts the older ones by 32, so the first is lifted twice and
        // the second once. The third is free: it neither lifts them nor is lifted by the fourth.
        foreach (bool isFree in new[] { false, false, true, false })
            texts.Add("text", "none", 21, 2f, default, gravity: false, isFree);
        Run(0.02f);
        Assert.Equal([64f, 32f, 0f, 0f], Labels().Select(label => label.Transform.LocalPosition.Y));
    }

    [Fact]
    public void TextsThatStandStillArentPushedUpByThoseThatRise()
    {
        HUDText texts = _root.AddComponent<HUDText>();
        HUDNumber numbers = new GameObject("numbers", typeof(WKPanel)) { Transform = { Parent = _root.Transform } }.AddComponent<HUDNumber>();
        foreach (float stay in (float[])[9f, 8f, 0f])
        {
            texts.Add("text", Color.White, stay);
            numbers.Add("damage1", stay);
        }
        Run(1.5f);
        Assert.Equal([0f, 0f, 200f], Labels().Select(label => MathF.Round(label.Transform.LocalPosition.Y)));
        Assert.Equal([0f, 1f, 20f], numbers.GetComponentsInChildren<WKSprite>().Select(sprite => MathF.Round(sprite.Transform.LocalPosition.Y)));
    }

    [Fact]
    public void WhoeverHearsOfAnEndMayClearAndAdd()
    {
        HUDText2 texts = _root.AddComponent<HUDText2>();
        List<Vector3> ends = [];
        // All three would end at the same time. The first callback clears them, so the other two
        // may not report an end any more, while the text that it adds has to outlive that frame.
        for (int i = 0; i < 3; i++)
        {
            texts.Add("ends", new WKAtlas(), "font", null, 20, gravity: true, placeAtOffset: true, 1f, new(0f, 200f, 0f), finishCallback: position =>
            {
                ends.Add(position);
                texts.Clear();
                texts.Add("next", "none", 20, 9f, default, gravity: false, placeAtOffset: true);
            });
        }
        Run(1f);
        Assert.InRange(Label().Transform.LocalPosition.Y, 99.9f, 100f);
        Run(0.1f);
        Assert.InRange(Assert.Single(ends).Y, 99f, 100f);
        Assert.Equal("next", Shown());
    }

    /// <summary>
    /// An error stops the import, so the kerning line after it makes no glyph. In the last case the
    /// info line, the blank ones and an x that is no number don't stop it: glyph 66 is added, and
    /// the kerning adds glyph 50, which has no char line of its own, two in all.
    /// </summary>
    [Theory]
    [InlineData("char id=65 x=1 y=2", "Unexpected number of entries for the 'char' field ( 4):\nchar id=65 x=1 y=2", 0)]
    [InlineData("common lineHeight=30 base=24 scaleW=64 scaleH=32 pages=2", "Font must be created with only 1 texture, not 2", 0)]
    [InlineData("char id=65 x=1 y=2 width=3 height=4 xoffset=5 yoffset=6 xadvance=7 page=1", "Your font was exported with more than one texture", 0)]
    [InlineData("info face=x\r\n\t\r\nchar id=66 x=y y=2 width=3 height=4 xoffset=-5 yoffset=6 xadvance=7", null, 2)]
    public void DamagedFontKeepsWhatWasReadBefore(string line, string? error, int laterGlyphs)
    {
        List<string> errors = [];
        Engine.LogHandler note = (message, _, _) => errors.Add(message);
        Engine.Log.ReceivedAnyThread += note;
        BitmapFont font = new();
        HUDText2.ImportFontData(font, Encoding.UTF8.GetBytes($"""
            common lineHeight=30 base=24 scaleW=64 scaleH=32 pages=1
            page id=0 file="digits.png"
            char id=49 x=1 y=2 width=3 height=4 xoffset=5 yoffset=6 xadvance=7 page=0 chnl=8
            {line}
            kerning first=49 second=50 amount=-2
            """));
        Engine.Log.ReceivedAnyThread -= note;
        Assert.Equal("digits", font.SpriteName);
        Assert.Equal((7, 8), (font.GetGlyph(49)!.Advance, font.GetGlyph(49)!.Channel));
        Assert.Equal(1 + laterGlyphs, font.Glyphs.Count);
        if (error is not null)
            Assert.StartsWith(error, Assert.Single(errors));
        else
            Assert.Equal(-2, font.GetGlyph(50)!.GetKerning(49));
    }

    [Fact]
    public void PicturesOfANumberStandSideBySide()
    {
        HUDNumber numbers = _root.AddComponent<HUDNumber>();
        numbers.atlas = new GameObject("atlas").AddComponent<WKAtlas>();
        numbers.atlas.Texture = new Texture2D(64, 64);
        foreach ((string name, int width) in new[] { ("CritTitle", 20), ("Crit4", 30), ("Crit5", 20), ("Attack7", 15) })
            numbers.atlas.Sprites.Add(new() { Name = name, Width = width, Height = 21 });
        numbers.Add("crit45", 0f);
        // The title, the 4 and the 5 are 20, 30 and 20 wide, 70 in all, so the row begins at -35
        // and the middles lie at -25, 0 and 25.
        Assert.Equal([-25f, 0f, 25f], Places());
        // Neither of these two shows a picture: the first has no digits, and the atlas has nothing
        // for the second.
        numbers.Add("damage", 0f);
        numbers.Add("exp5", 0f);
        Run(0.02f);
        Assert.Equal([-25f, 0f, 25f], Places());
        Run(3.1f);
        Assert.Empty(Places());
        numbers.scale = 2f;
        numbers.Add("damage77", 0f);
        Assert.Equal([-15f, 15f], Places());
        numbers.Clear();
        numbers.Add("crit45", 0f);
        // Pictures of ended and cleared numbers are used again, so three objects are enough for
        // what was shown so far.
        Assert.Equal(3, _root.Transform.ChildCount);
        Assert.Equal(0, _root.Clone().Transform.ChildCount); // nobody would take its pictures away

        _root.Transform.GetChild(0)!.GameObject.Destroy();
        Run(0.2f);
        Assert.Equal(2, Places().Count());
        Run(3.1f);
        Assert.Empty(Places());
        numbers.Add("crit45", 0f);
        Assert.Equal(3, Places().Count());

        IEnumerable<float> Places() => _root.GetComponentsInChildren<WKSprite>().Select(sprite => sprite.Transform.LocalPosition.X);
    }

    private IEnumerable<WKLabel> Labels() => _root.GetComponentsInChildren<WKLabel>();

    private WKLabel Label() => Labels().First();

    private string Shown() => string.Join(' ', Labels().Select(label => label.Text));

    private void Run(float seconds)
    {
        for (int i = 0; i < 10; i++)
            _world.RunFrame(seconds / 10f);
    }
}
