namespace Engine.WKit.Widgets;

/// <summary>The characters of a font that is one picture.</summary>
[ForScripts]
public sealed class BitmapFont
{
    /// <summary>The height of a line, and the size in which the pictures were made.</summary>
    public int CharacterSize = 16;

    /// <summary>From the top of a line down to its baseline.</summary>
    public int BaseOffset;

    public int TextureWidth;

    public int TextureHeight;

    /// <summary>The font's picture in its atlas.</summary>
    public string SpriteName = "";

    public List<BitmapGlyph> Glyphs = [];

    private readonly Dictionary<int, BitmapGlyph> _byCode = [];
    private int _known; // how many of the list are in the table

    /// <summary>Drops all characters; the other values stay.</summary>
    public void Clear()
    {
        Glyphs.Clear();
        _byCode.Clear();
        _known = 0;
    }

    /// <summary>The character of a number; none when the font hasn't got it, unless it may be made.</summary>
    public BitmapGlyph? GetGlyph(int code, bool create = false)
    {
        if (_known != Glyphs.Count) // some came from a file, which may leave places empty
        {
            Glyphs.RemoveAll(static known => known is null);
            _byCode.Clear();
            foreach (BitmapGlyph known in Glyphs)
                _byCode[known.Code] = known;
            _known = Glyphs.Count;
        }
        if (_byCode.TryGetValue(code, out BitmapGlyph? glyph) || !create)
            return glyph;
        glyph = new() { Code = code };
        Glyphs.Add(glyph);
        _known++;
        return _byCode[code] = glyph;
    }
}
