using System.Globalization;
using Engine.Rendering.Textures;

namespace Engine.UI.Fonts;

/// <summary>Characters that are rasterised from outlines when they are first needed, each size on its own.</summary>
/// <param name="others">Asked for characters that neither the font nor the engine's own one has.</param>
/// <param name="time">The real one but for tests.</param>
/// <param name="textureRebuilt">Called when the places of characters in the texture, as fractions, are no longer what they were.</param>
internal sealed class OutlineGlyphs(FontFace regular, FontFace? bold, SystemFonts others, TimeProvider time, Action textureRebuilt) : GlyphSource
{
    /// <summary>In pixels; a text that asks for more, as one from another player may, gets this.</summary>
    public const int LargestSize = 500;

    /// <summary>How long a texture that was full may not be emptied again.</summary>
    /// <remarks>Texts that together need more than it holds, as hostile ones may, would else empty it for each other in every frame.</remarks>
    private static readonly TimeSpan LeastRest = TimeSpan.FromSeconds(10);

    private readonly Dictionary<GlyphKey, Glyph> _glyphs = [];
    private readonly GlyphAtlas _atlas = new();
    private long? _emptiedAt; // on the clock of the time provider
    private bool _lacksPictures; // some characters found no room and stay blank until the texture is emptied

    public override Texture2D Texture => _atlas.Texture;

    public override int Version => others.Version;

    public override bool Has(int codePoint)
        => !IsInvisible(codePoint) && (IsBlank(codePoint) || (TryFindFace(codePoint, FontStyle.Normal, out FontFace? face) && face is not null));

    public override int Ascent(int size) => (int)MathF.Round(regular.Ascent * size);

    public override int Descent(int size) => (int)MathF.Round(regular.Descent * size);

    public override Glyph Find(int codePoint, int size, FontStyle style)
    {
        if (_lacksPictures)
            TryEmpty();
        GlyphKey key = new(codePoint, Math.Clamp(size, 1, LargestSize), style & FontStyle.BoldAndItalic);
        if (!_glyphs.TryGetValue(key, out Glyph glyph))
        {
            if (Rasterize(key) is not { } picture)
                return new(GlyphBitmap.BoxWidth(key.Size), 0, 0, 0, 0, 0, 0, 0); // not kept: the character may come yet
            _glyphs[key] = glyph = Place(picture);
        }
        return glyph;
    }

    /// <summary>Draws a character, or a box when no font has it; none while that isn't known.</summary>
    private GlyphBitmap? Rasterize(GlyphKey key)
    {
        if (IsInvisible(key.CodePoint))
            return default(GlyphBitmap);
        int codePoint = IsBlank(key.CodePoint) && regular.FindGlyph(key.CodePoint) == 0 ? ' ' : key.CodePoint;
        if (!TryFindFace(codePoint, key.Style, out FontFace? face))
            return null;
        return face?.Draw(face.FindGlyph(codePoint), key.Size, key.Style) ?? GlyphBitmap.Box(key.Size);
    }

    /// <param name="face">None when no font has the character.</param>
    /// <returns>False while that isn't known.</returns>
    private bool TryFindFace(int codePoint, FontStyle style, out FontFace? face)
    {
        face = (style & FontStyle.Bold) != 0 ? bold ?? regular : regular;
        if (face.FindGlyph(codePoint) != 0)
            return true;
        face = FontFiles.Regular;
        return face.FindGlyph(codePoint) != 0 || others.TryFind(codePoint, out face);
    }

    private Glyph Place(GlyphBitmap picture)
    {
        if (picture.Width == 0 || picture.Height == 0)
            return new(picture.Advance, 0, 0, 0, 0, 0, 0, 0);

        int oldWidth = Texture.Width, oldHeight = Texture.Height;
        if (!_atlas.TryAdd(picture, out int x, out int y))
        {
            _lacksPictures = !TryEmpty() || !_atlas.TryAdd(picture, out x, out y);
            if (_lacksPictures)
                return new(picture.Advance, 0, 0, 0, 0, 0, 0, 0);
        }
        else if (oldWidth != Texture.Width || oldHeight != Texture.Height)
            textureRebuilt();
        return new(picture.Advance, picture.X, picture.Y, picture.Width, picture.Height, picture.Foot, x, y);
    }

    private bool TryEmpty()
    {
        if (_emptiedAt is { } last && time.GetElapsedTime(last) < LeastRest)
            return false;
        _emptiedAt = time.GetTimestamp();
        _lacksPictures = false;
        _glyphs.Clear();
        _atlas.Clear();
        textureRebuilt();
        return true;
    }

    private static bool IsInvisible(int codePoint) => CharUnicodeInfo.GetUnicodeCategory(codePoint) switch
    {
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate => true,
        UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator => true,
        _ => codePoint is (>= 0xFE00 and <= 0xFE0F) or (>= 0xE0100 and <= 0xE01EF), // they choose among the looks of the one before them
    };

    private static bool IsBlank(int codePoint) => CharUnicodeInfo.GetUnicodeCategory(codePoint) == UnicodeCategory.SpaceSeparator;

    private readonly record struct GlyphKey(int CodePoint, int Size, FontStyle Style);
}
