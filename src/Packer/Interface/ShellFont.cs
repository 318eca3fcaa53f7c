using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Engine.UI.Fonts;
using Packer.Painting;

namespace Packer.Interface;

/// <summary>The letters in which the game says how many shells somebody has got: a bitmap font of the widget toolkit.</summary>
internal static class ShellFont
{
    private const string Letters = "0123456789+ shel贝-!", FolderPath = "arts/ui/shell_font", Numbers = "arts/ui/shell_numbers.template.json";
    private const int Size = 48, LineHeight = 64, Baseline = 49; // pixels
    private const int Edge = 4; // the dark line around each letter

    /// <summary>What <c>HUDNumber</c> calls the digits of each kind of number, and the picture in front of them.</summary>
    private static readonly (string Digit, string Title, char Letter)[] Kinds =
        [("Exp", "ExpTitle", '+'), ("Money", "MoneyTitle", '+'), ("Reduce", "Reduce-", '-'), ("AttackAdd", "AttackAdd+", '+'), ("Attack", "", ' '), ("Crit", "CritTitle", '!')];

    public static void AddTo(MadeFolder folder)
    {
        Picture picture = new(1024, LineHeight); // a power of two like others, or a software renderer would compile anew how to draw it
        JsonArray glyphs = [];
        int left = 0;
        foreach (char letter in Letters)
        {
            int advance = Lettering.AdvanceOf(letter, Size, FontStyle.Bold), width = advance + 2 * Edge;
            Paint(picture, letter.ToString(), new(left + width / 2f, Baseline));
            glyphs.Add(new JsonObject
            {
                ["Code"] = (int)letter, ["X"] = left, ["Width"] = width, ["Height"] = LineHeight, ["OffsetX"] = -Edge, ["Advance"] = advance,
            });
            left += width;
        }
        folder.Add($"{FolderPath}.png", picture);
        folder.Add($"{FolderPath}.template.json", Describe(glyphs, picture));
        folder.Add(Numbers, Part.Named("shell numbers", Part.Component("WKAtlas", ("Texture", $"{FolderPath}.png"), ("Sprites", NumberPictures(glyphs)))));
    }

    private static void Paint(Picture picture, string letter, Vector2 center)
    {
        for (int step = 0; step < 24; step++)
        {
            (float y, float x) = MathF.SinCos(step / 24f * MathF.Tau);
            picture.Write(letter, center + new Vector2(x, y) * (Edge - 1f), Size, _ => Palette.DarkWood, style: FontStyle.Bold);
        }
        picture.Write(
            letter, center, Size, point => Color.Lerp(Palette.Paper, Palette.Gold, Scalar.Clamp01((point.Y - Baseline) / Size + 0.9f)), style: FontStyle.Bold);
    }

    /// <summary>The same letters under the names that numbers made of pictures look for.</summary>
    private static JsonArray NumberPictures(JsonArray glyphs)
    {
        JsonArray pictures = [];
        foreach ((string digit, string title, char letter) in Kinds)
        {
            for (char number = '0'; number <= '9'; number++)
                Add(digit + number, number);
            if (title.Length > 0)
                Add(title, letter);
        }
        return pictures;

        void Add(string name, char letter)
        {
            JsonNode glyph = glyphs[Letters.IndexOf(letter)]!;
            pictures.Add(new JsonObject { ["Name"] = name, ["X"] = (int)glyph["X"]!, ["Width"] = (int)glyph["Width"]!, ["Height"] = LineHeight });
        }
    }

    private static JsonObject Describe(JsonArray glyphs, Picture picture)
    {
        JsonObject atlas = Part.Component(
            "WKAtlas",
            ("id", "letters"),
            ("Texture", $"{FolderPath}.png"),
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
