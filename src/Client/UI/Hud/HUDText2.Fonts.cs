/*
 * Fills the table of fonts that HUDText2.Add searches by name, and turns BMFont text into glyphs
 * for fonts drawn from an atlas. CreateWKitFont starts a load and returns; AddFont runs as its
 * callback, clones the loaded object under a shared root and files its WKFont. ImportFontData cuts
 * the bytes into lines and passes the tokens of each to ReadLine, which writes straight into the
 * font and gives null or an error text. Table and root are kept per world.
 */
using System.Globalization;
using System.Text;
using Client.Res.Bundles;
using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>The fonts of the texts, by name, and the reader of descriptions of bitmap fonts.</summary>
public sealed partial class HUDText2
{
    private static readonly PerWorld<Dictionary<string, WKFont>> Fonts = new(static () => []);
    private static readonly PerWorld<GameObject?> FontsRoot = new();

    /// <summary>Loads a font, which texts find by a name from then on. A name is given once.</summary>
    public static void CreateWKitFont(string fontName, string path)
        => ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO: false, createImmediate: false, asset => AddFont(fontName, path, asset));

    /// <summary>Reads the characters of a bitmap font from its description in the BMFont text format.</summary>
    /// <remarks>A line that can't be read ends the reading; what came before it counts.</remarks>
    public static void ImportFontData(BitmapFont font, ReadOnlySpan<byte> bytes)
    {
        // Cleared first, so that glyphs of an earlier description don't mix with the new ones;
        // empty input therefore leaves an empty font.
        font.Clear();
        while (!bytes.IsEmpty)
        {
            // Skips line ends one byte at a time, which also covers blank lines and the second
            // half of "\r\n".
            if (bytes[0] < ' ')
            {
                bytes = bytes[1..];
                continue;
            }
            // Either line end stops the line and stays at the front of the rest, where the next
            // pass skips it. Without one, the remainder is the last line.
            int end = bytes.IndexOfAny((byte)'\r', (byte)'\n');
            string line = Encoding.UTF8.GetString(end < 0 ? bytes : bytes[..end]);
            if (ReadLine(font, line.Split(' ', StringSplitOptions.RemoveEmptyEntries)) is { } error)
            {
                // ReadLine knows only the tokens, so its message carries a literal "{line}" that
                // is filled in here.
                Log.Error(error.Replace("{line}", line, StringComparison.Ordinal));
                return;
            }
            bytes = end < 0 ? default : bytes[end..];
        }
    }

    private static void AddFont(string fontName, string path, EngineObject? asset)
    {
        if (asset is not GameObject template)
        {
            Log.Warning($"Failed to load Font {fontName}");
            return;
        }
        if (!FontsRoot.Value.Exists())
            FontsRoot.Value = new("FontsRoot") { SurvivesSceneLoads = true }; // as the names do
        // The font filed is the clone's, which lives under the root. A name whose font has been
        // destroyed counts as vacant and is filled again.
        if (template.Clone(FontsRoot.Value.Transform).GetComponent<WKFont>() is not { } font)
            Log.Warning($"{path} has no {nameof(WKFont)}");
        else if (!Fonts.Value.TryGetValue(fontName, out WKFont? known) || !known.Exists())
            Fonts.Value[fontName] = font;
    }

    /// <summary>Reads the values of a line by their places; gives what is wrong with it.</summary>
    private static string? ReadLine(BitmapFont font, string[] tokens)
    {
        switch (tokens.Length == 0 ? "" : tokens[0])
        {
            case "char":
                // Place 9 is the page, so anything above 0 points to a second texture. Checked
                // before the glyph is created.
                if (tokens.Length > 9 && Number(9) > 0)
                {
                    return "Your font was exported with more than one texture. Only one texture is supported by WKit.\n"
                        + "You need to re-export your font, enlarging the texture's dimensions until everything fits into just one texture.";
                }
                if (tokens.Length < 9)
                    return WrongCount();
                // Places count, not keys: in "char id=65 x=12 y=4" the tokens 1, 2 and 3 give 65,
                // 12 and 4.
                BitmapGlyph glyph = font.GetGlyph(Number(1), create: true)!;
                (glyph.X, glyph.Y, glyph.Width, glyph.Height) = (Number(2), Number(3), Number(4), Number(5));
                (glyph.OffsetX, glyph.OffsetY, glyph.Advance) = (Number(6), Number(7), Number(8));
                // The channel is optional; 15 is BMFont's value for all channels.
                glyph.Channel = tokens.Length > 10 ? Number(10) : 15;
                return null;
            case "kerning":
                if (tokens.Length < 4)
                    return WrongCount();
                // Stored at the second character under the id of the first, and created if its
                // "char" line hasn't been read yet.
                font.GetGlyph(Number(2), create: true)!.SetKerning(Number(1), Number(3));
                return null;
            case "common":
                if (tokens.Length < 6)
                    return WrongCount();
                (font.CharacterSize, font.BaseOffset) = (Number(1), Number(2));
                (font.TextureWidth, font.TextureHeight) = (Number(3), Number(4));
                // The sizes above are already set when this refuses the font; a page count that
                // can't be read is 0 and is refused too.
                return Number(5) == 1 ? null : $"Font must be created with only 1 texture, not {Number(5)}";
            case "page" when tokens.Length > 2:
                font.SpriteName = Value(2).Replace("\"", "", StringComparison.Ordinal)
                    .Replace(".png", "", StringComparison.Ordinal).Replace(".tga", "", StringComparison.Ordinal);
                return null;
            default:
                return null;
        }

        string Value(int index) => tokens[index].Split('=', 2) is [_, var value] ? value : "";
        // The sign must be allowed, since offsets and kerning can be negative: "xoffset=-2" gives
        // -2. A value that is missing or no integer counts as 0.
        int Number(int index) => int.TryParse(Value(index), NumberStyles.AllowLeadingSign, null, out int number) ? number : 0;
        string WrongCount() => $"Unexpected number of entries for the '{tokens[0]}' field ( {tokens.Length}):\n{{line}}";
    }
}
