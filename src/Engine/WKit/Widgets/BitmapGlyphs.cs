/*
 * Serves the text layout with glyphs cut from a font's picture within an atlas texture, turning
 * the font's top-down pixel places into bottom-up ones.
 */
using Engine.Rendering.Textures;
using Engine.UI.Fonts;

namespace Engine.WKit.Widgets;

/// <summary>Lets texts be laid out with a bitmap font, always in the size in which its pictures were made.</summary>
internal sealed class BitmapGlyphs(BitmapFont font, AtlasSprite picture, Texture2D texture) : GlyphSource
{
    public override Texture2D Texture => texture;

    public override bool Has(int codePoint) => font.GetGlyph(codePoint) is not null;

    public override Glyph Find(int codePoint, int size, FontStyle style)
    {
        if (font.GetGlyph(codePoint) is not { } glyph)
            return default;
        // With a texture height of 256, picture.Y 10, glyph.Y 20 and Height 16, y is 210, the
        // glyph's lower edge.
        int x = picture.X + glyph.X, y = texture.Height - picture.Y - glyph.Y - glyph.Height;
        bool isInside = x >= 0 && y >= 0 && x + glyph.Width <= texture.Width && y + glyph.Height <= texture.Height;
        // An empty or outlying glyph keeps its advance, so the letters after it stay in place.
        return isInside && glyph is { Width: > 0, Height: > 0 }
            ? new(glyph.Advance, glyph.OffsetX, font.BaseOffset - glyph.OffsetY - glyph.Height, glyph.Width, glyph.Height, 0, x, y)
            : new(glyph.Advance, 0, 0, 0, 0, 0, 0, 0);
    }

    public override int Ascent(int size) => font.BaseOffset;

    public override int Descent(int size) => Math.Max(font.CharacterSize - font.BaseOffset, 0);

    /// <summary>
    /// Pairs are stored with the later character.
    /// </summary>
    public override int Kerning(int before, int after) => font.GetGlyph(after)?.GetKerning(before) ?? 0;
}
