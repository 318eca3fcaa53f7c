/*
 * Draws the characters of Letters side by side into one strip, 512 by 64 pixels, and writes a
 * template that tells the toolkit where each lies. AddTo measures a character, lets Paint draw it
 * with its dark edge and notes its cell; Describe then wraps the notes and the picture's size into
 * an atlas and a font. Cell and drawing both start from the same running left, so the two must
 * advance together.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Engine.UI.Fonts;
using Packer.Painting;

namespace Packer.Island;

/// <summary>The letters in which the game says how many shells somebody has got: a bitmap font of the widget toolkit.</summary>
internal static class ShellFont
{
    private const string Letters = "0123456789+ shel贝", Place = "arts/ui/shell_font";
    private const int Size = 48, LineHeight = 64, Baseline = 49; // pixels
    private const int Edge = 4; // the dark line around each letter

    public static void AddTo(MadeFolder folder)
    {
        lock (typeof(Lettering)) // a font draws for one at a time
        {
            Picture picture = new(512, LineHeight);
            JsonArray glyphs = [];
            int left = 0;
            foreach (char letter in Letters)
            {
                int advance = Font.Default.TryGetCharacter(letter, out CharacterInfo info, Size, FontStyle.Bold)
                    ? info.Advance
                    : throw new InvalidOperationException($"The font has no {letter}");
                // The cell has room for the edge on both sides, and OffsetX starts it 4 pixels
                // before the pen. An advance of 27 gives a cell of 35, but the next letter still
                // begins 27 further on: edges overlap and the spacing stays the font's.
                int width = advance + 2 * Edge;
                Paint(picture, letter.ToString(), new(left + width / 2f, Baseline));
                glyphs.Add(new JsonObject
                {
                    ["Code"] = (int)letter, ["X"] = left, ["Width"] = width, ["Height"] = LineHeight, ["OffsetX"] = -Edge, ["Advance"] = advance,
                });
                left += width;
            }
            folder.Add($"{Place}.png", picture);
            folder.Add($"{Place}.template.json", Describe(glyphs, picture));
        }
    }

    private static void Paint(Picture picture, string letter, Vector2 center)
    {
        // 24 dark copies on a circle of radius 3 make the edge. The coloured letter has to come
        // last, or they would cover it.
        for (int step = 0; step < 24; step++)
        {
            (float y, float x) = MathF.SinCos(step / 24f * MathF.Tau);
            picture.Write(letter, center + new Vector2(x, y) * (Edge - 1f), Size, _ => Palette.DarkWood, style: FontStyle.Bold);
        }
        // At the baseline the blend is 0.9, nearly all gold; 24 pixels above it, at 25, it is 0.4.
        picture.Write(
            letter, center, Size, point => Color.Lerp(Palette.Paper, Palette.Gold, Scalar.Clamp01((point.Y - Baseline) / Size + 0.9f)), style: FontStyle.Bold);
    }

    private static JsonObject Describe(JsonArray glyphs, Picture picture)
    {
        JsonObject atlas = Part.Component(
            "WKAtlas",
            ("id", "letters"),
            ("Texture", $"{Place}.png"),
            ("Sprites", new JsonArray(new JsonObject { ["Name"] = "letters", ["Width"] = picture.Width, ["Height"] = picture.Height })));
        JsonObject font = new()
        {
            ["CharacterSize"] = LineHeight,
            ["BaseOffset"] = Baseline,
            ["TextureWidth"] = picture.Width,
            ["TextureHeight"] = picture.Height,
            ["SpriteName"] = "letters",
            ["Glyphs"] = glyphs,
        };
        return Part.Named("shell font", atlas, Part.Component("WKFont", ("Atlas", "#letters"), ("BitmapFont", font)));
    }
}
