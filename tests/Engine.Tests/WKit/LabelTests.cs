/*
 * Checks how labels read colour codes, fit their size to the text and fetch letters from dynamic
 * and bitmap fonts. Changes to a label reach the drawn meshes only when the toolkit runs frames,
 * so the drawing tests run them before they look at Drawn. Sizes are read straight from the label,
 * as it can measure itself without a frame.
 */
using Engine.Rendering;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Engine.UI.Fonts;
using Engine.WKit.Widgets;

namespace Engine.Tests.WKit;

public sealed class LabelTests : IDisposable
{
    private readonly Toolkit _toolkit = new();

    public void Dispose() => _toolkit.Dispose();

    /// <summary>
    /// "[-]" returns to the colour before, so the second one ends at none, written "-". With
    /// nothing open it is shown, as are codes that aren't hexadecimal. A backslash shows the
    /// bracket after it and is itself shown at the end.
    /// </summary>
    [Theory]
    [InlineData("[ff0000]a[00ff00]b[-]c[-]d", "abcd", "ff0000 00ff00 ff0000 -")]
    [InlineData("[ff0000]a", "a", "ff0000")]
    [InlineData("[item] [-] [ff00zz] \\[ff0000]", "[item] [-] [ff00zz] [ff0000]", "")]
    [InlineData("end\\", "end\\", "")]
    public void ColourCodesAreObeyedAndOtherBracketsShown(string text, string shown, string colors)
    {
        List<(int Start, Color32? Color)> changes = [];
        Assert.Equal(shown, ColorCodes.Read(text, changes));
        Assert.Equal(colors, string.Join(' ', changes.Select(change => change.Color is { } color ? $"{color.R:x2}{color.G:x2}{color.B:x2}" : "-")));
    }

    [Fact]
    public void LabelGrowsWithItsText()
    {
        WKLabel label = Toolkit.Add<WKLabel>(_toolkit.Root.Transform);
        (label.Font, label.Overflow, label.Text) = (Font.Default, LabelOverflow.ResizeFreely, "wide");
        (int width, int height) = (label.Width, label.Height);
        label.Text = "wide wide\nwide";
        // Two words and a space are wider than two words but narrower than three. The height may
        // be off by one for rounding.
        Assert.InRange(label.Width, width * 2, width * 3);
        Assert.InRange(label.Height, height * 2 - 1, height * 2 + 1);
        // Nothing is asserted from here on: the test passes if changing a destroyed label, with
        // frames in between, throws nothing.
        label.GameObject.Destroy();
        label.Text = "harmless";
        label.Alpha = 0f;
        _toolkit.Frames(2);
        label.Text = "harmless too";
    }

    [Fact]
    public void LabelThatWasOffFindsLettersThatTheFontHasMoved()
    {
        WKLabel[] labels = [AddLabel("ab", 20), AddLabel("ab", 20)];
        _toolkit.Frames();
        // While it is off, the label misses the change of the font's texture and must catch up
        // when it comes back.
        labels[1].GameObject.SetActive(false);
        AddLabel("cdefghijkl", 300); // makes the font's texture grow
        _toolkit.Frames();
        labels[1].GameObject.SetActive(true);
        _toolkit.Frames();
        Vector2[] places = [.. _toolkit.Drawn.SelectMany(drawn => drawn.Mesh.TexCoords.ToArray())];
        // Two letters with four corners make eight places a label. Both labels show the same text
        // in the same size, so stale places in the second would differ.
        Assert.Equal(places[..8], places[8..16]);

        WKLabel AddLabel(string text, int size)
        {
            WKLabel label = Toolkit.Add<WKLabel>(_toolkit.Root.Transform);
            (label.Font, label.FontSize, label.Overflow, label.Text) = (Font.Default, size, LabelOverflow.ResizeFreely, text);
            return label;
        }
    }

    [Fact]
    public void BitmapFontIsDrawnFromItsPictureInTheSizeOfTheLabel()
    {
        WKAtlas atlas = Toolkit.Add<WKAtlas>(_toolkit.Root.Transform);
        atlas.Texture = new Texture2D(100, 100);
        atlas.Sprites.Add(new() { Name = "digits", X = 50, Y = 20, Width = 50, Height = 50 });
        WKLabel label = Toolkit.Add<WKLabel>(_toolkit.Root.Transform);
        WKFont font = label.GameObject.AddComponent<WKFont>();
        (font.Atlas, font.SpriteName) = (atlas, "digits");
        (font.BitmapFont.CharacterSize, font.BitmapFont.BaseOffset) = (20, 16);
        font.BitmapFont.Glyphs.Add(null!); // a file may leave a place empty
        AddGlyph('1', x: 0);
        // The second letter holds the kerning, keyed by the letter before it.
        AddGlyph('2', x: 10).SetKerning('1', -2);
        (label.Font, label.FontSize, label.Overflow, label.Text) = (font, 40, LabelOverflow.ResizeFreely, "12");
        _toolkit.Frames();
        Assert.Equal((44, 40), (label.Width, label.Height)); // two advances of 12 without the kerning, twice as large
        Mesh mesh = Assert.Single(_toolkit.Drawn).Mesh;
        // The label is centred, so it begins at -22. The offset of 1, doubled, puts the first
        // letter at -20, and its width of 10 ends it at 0. The second starts 2 * (12 - 2) = 20
        // further on.
        Assert.Equal([-20f, 0f, 0f, 20f], new[] { 0, 1, 4, 5 }.Select(corner => MathF.Round(mesh.Vertices[corner].X)));
        Assert.Equal(16f, mesh.Vertices[0].Y, 0.01f); // a line of 20 begins at 20, its letters 2 further down
        // The second glyph lies 10 into a sprite that begins at 50, so 60 of 100. Its top is 20
        // from the picture's top, and texture coordinates count from the bottom: 1 - 0.2.
        Assert.Equal(new(0.6f, 0.8f), mesh.TexCoords[4], new NearVector(0.001f));

        font.BitmapFont.Clear();
        // The label keeps its text, but the changed font has no letters for it any more, so
        // nothing is left to draw.
        font.MarkChanged();
        _toolkit.Frames();
        Assert.Empty(_toolkit.Drawn);

        BitmapGlyph AddGlyph(char character, int x)
        {
            BitmapGlyph glyph = font.BitmapFont.GetGlyph(character, create: true)!;
            (glyph.X, glyph.Width, glyph.Height, glyph.OffsetX, glyph.OffsetY, glyph.Advance) = (x, 10, 14, 1, 2, 12);
            return glyph;
        }
    }
}
