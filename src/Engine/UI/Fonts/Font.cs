using System.Globalization;
using Engine.Assets;
using Engine.Rendering.Textures;

namespace Engine.UI.Fonts;

/// <summary>Letters to draw text with. They are drawn into a texture when they are first needed, each size on its own.</summary>
public sealed class Font : EngineObject
{
    private const int LargestSize = 500;

    private static Font? _default;

    private readonly FontFace _regular, _bold;
    private readonly Dictionary<GlyphKey, Glyph> _glyphs = [];
    private readonly GlyphAtlas _atlas = new();

    private Font(FontFace regular, FontFace? bold)
    {
        _regular = regular;
        _bold = bold ?? regular;
    }

    /// <summary>Raised when the texture has changed its size or was emptied, so that texts have to be built anew.</summary>
    public static event Action<Font>? TextureRebuilt;

    /// <summary>The engine's own font, with Latin and Chinese characters.</summary>
    public static Font Default => _default.Exists()
        ? _default
        : _default = new(FontFiles.ReadOwn("sans-regular.otf", isBold: false), FontFiles.ReadOwn("sans-bold.otf", isBold: true)) { Name = "Sans" };

    /// <summary>The size that is used where none is given.</summary>
    public int FontSize { get; set; } = 16;

    /// <summary>All characters that were needed so far.</summary>
    public Texture2D Texture => _atlas.Texture;

    /// <summary>Changes when the places of characters in the texture, as fractions, are no longer what they were.</summary>
    internal int TextureVersion { get; private set; }

    /// <summary>Makes a font from the bytes of a TrueType or OpenType file.</summary>
    /// <exception cref="InvalidDataException">They are no font.</exception>
    public static Font FromFile(ReadOnlySpan<byte> file) => new(FontFace.Read(file), bold: null);

    public bool HasCharacter(char character)
        => _regular.FindGlyph(character) != 0 || FontFiles.Fallback?.FindGlyph(character) is > 0;

    /// <summary>From the top of one line to the top of the next, in pixels.</summary>
    public int LineHeight(int size) => Ascent(size) + Descent(size);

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

    internal int Ascent(int size) => (int)MathF.Round(_regular.Ascent * size);

    internal int Descent(int size) => (int)MathF.Round(_regular.Descent * size);

    internal Rect TexCoordsOf(Glyph glyph) => new(
        (float)glyph.AtlasX / Texture.Width, (float)glyph.AtlasY / Texture.Height,
        (float)glyph.Width / Texture.Width, (float)glyph.Height / Texture.Height);

    /// <summary>A character's picture, drawn if need be; one without picture and advance when no font has it.</summary>
    internal Glyph Find(int codePoint, int size, FontStyle style)
    {
        GlyphKey key = new(codePoint, Math.Clamp(size <= 0 ? FontSize : size, 1, LargestSize), style & FontStyle.BoldAndItalic);
        if (!_glyphs.TryGetValue(key, out Glyph glyph))
            _glyphs[key] = glyph = Draw(key);
        return glyph;
    }

    /// <summary>Reads a font file of the assets.</summary>
    internal static Font ReadAsset(AssetContent content) => FromFile(content.Bytes.Span);

    private Glyph Draw(GlyphKey key)
    {
        if (IsInvisible(key.CodePoint))
            return default;
        FontFace face = (key.Style & FontStyle.Bold) != 0 ? _bold : _regular;
        int outline = face.FindGlyph(key.CodePoint);
        if (outline == 0 && FontFiles.Fallback is { } fallback && fallback.FindGlyph(key.CodePoint) is > 0 and int other)
            (face, outline) = (fallback, other);
        GlyphBitmap picture = face.Draw(outline, key.Size, key.Style);
        if (picture.Width == 0 || picture.Height == 0)
            return new(picture.Advance, 0, 0, 0, 0, 0, 0, 0);

        int oldWidth = Texture.Width, oldHeight = Texture.Height;
        if (!_atlas.TryAdd(picture, out int x, out int y))
        {
            _glyphs.Clear();
            _atlas.Clear();
            if (!_atlas.TryAdd(picture, out x, out y))
                return new(picture.Advance, 0, 0, 0, 0, 0, 0, 0);
            NoteRebuild();
        }
        else if (oldWidth != Texture.Width || oldHeight != Texture.Height)
            NoteRebuild();
        return new(picture.Advance, picture.X, picture.Y, picture.Width, picture.Height, picture.Foot, x, y);
    }

    private void NoteRebuild()
    {
        TextureVersion++;
        TextureRebuilt?.Invoke(this);
    }

    private static bool IsInvisible(int codePoint)
        => codePoint is < ' ' or 0x7F or 0x200B or 0xFEFF || (codePoint is >= 0xD800 and <= 0xDFFF)
            || (codePoint is >= 0xFE00 and <= 0xFE0F)
            || (codePoint <= char.MaxValue && char.GetUnicodeCategory((char)codePoint) == UnicodeCategory.Format);

    private readonly record struct GlyphKey(int CodePoint, int Size, FontStyle Style);
}
