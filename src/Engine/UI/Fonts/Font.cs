using Engine.Assets;
using Engine.Rendering.Textures;

namespace Engine.UI.Fonts;

/// <summary>Letters to draw text with.</summary>
[ForScripts]
public sealed class Font : EngineObject
{
    private readonly GlyphSource _glyphs;
    private int _textureVersion;

    internal Font(GlyphSource glyphs) => _glyphs = glyphs;

    internal Font(FontFace regular, FontFace? bold, SystemFonts others, TimeProvider? time = null)
        => _glyphs = new OutlineGlyphs(regular, bold, others, time ?? TimeProvider.System, NoteRebuild);

    /// <summary>Raised when the texture has changed its size or was emptied, so that texts have to be built anew.</summary>
    public static event Action<Font>? TextureRebuilt;

    /// <summary>Raised with characters that were missing and now have a picture in all fonts, be it a box.</summary>
    public static event Action<string>? CharactersFound;

    /// <summary>The engine's own font, with Latin and Chinese characters.</summary>
    public static Font Default => field.Exists()
        ? field
        : field = new(FontFiles.Regular, FontFiles.Bold, SystemFonts.Installed) { Name = "Sans" };

    /// <summary>The size that is used where none is given.</summary>
    public int FontSize { get; set; } = 16;

    /// <summary>All characters that were needed so far.</summary>
    public Texture2D Texture => _glyphs.Texture;

    /// <summary>Changes when texts have to be laid out anew: characters were found, or have other places in the texture, as fractions.</summary>
    internal int Version => _textureVersion + _glyphs.Version;

    /// <summary>Begins to read the engine's own font on another thread, for whoever needs it soon.</summary>
    public static void PrepareDefault() => Task.Run(static () => (FontFiles.Regular, FontFiles.Bold));

    /// <summary>Makes a font from the bytes of a TrueType or OpenType file.</summary>
    /// <param name="name">For messages.</param>
    /// <exception cref="InvalidDataException">They are no font.</exception>
    public static Font FromFile(ReadOnlySpan<byte> file, string name = "") => new(FontFace.Read(file, name), bold: null, SystemFonts.Installed) { Name = name };

    /// <summary>Whether a character can be shown; of one that only the system's fonts may have, that is known after a while.</summary>
    public bool HasCharacter(char character) => _glyphs.Has(character);

    /// <summary>Draws characters into the texture, so that <see cref="TryGetCharacter"/> finds them.</summary>
    /// <param name="size">In pixels; 0 for the font's own size.</param>
    public void RequestCharacters(string text, int size = 0, FontStyle style = FontStyle.Normal)
    {
        for (int i = 0; i < text.Length; i++)
            Find(text[i], size, style);
    }

    /// <summary>A character at a size and style; false when no font has it.</summary>
    /// <param name="size">In pixels; 0 for the font's own size.</param>
    public bool TryGetCharacter(char character, out CharacterInfo info, int size = 0, FontStyle style = FontStyle.Normal)
    {
        info = default;
        if (!HasCharacter(character))
            return false;
        Glyph glyph = Find(character, size, style);
        info = new(glyph.Advance, new(glyph.X, glyph.Y, glyph.Width, glyph.Height), TexCoordsOf(glyph));
        return true;
    }

    internal int Ascent(int size) => _glyphs.Ascent(size);

    internal int Descent(int size) => _glyphs.Descent(size);

    internal Rect TexCoordsOf(Glyph glyph) => new(
        (float)glyph.AtlasX / Texture.Width, (float)glyph.AtlasY / Texture.Height,
        (float)glyph.Width / Texture.Width, (float)glyph.Height / Texture.Height);

    /// <summary>A character's picture, drawn if need be; one without picture and advance when no font has it.</summary>
    internal Glyph Find(int codePoint, int size, FontStyle style) => _glyphs.Find(codePoint, size <= 0 ? FontSize : size, style);

    /// <summary>The kerning of two characters, in pixels.</summary>
    internal int Kerning(int before, int after) => _glyphs.Kerning(before, after);

    internal static void NoteFound(string characters) => CharactersFound?.Invoke(characters);

    /// <summary>Reads a font file of the assets.</summary>
    internal static Font ReadAsset(AssetContent content) => FromFile(content.Bytes.Span, content.ShortName);

    private void NoteRebuild()
    {
        _textureVersion++;
        TextureRebuilt?.Invoke(this);
    }
}
