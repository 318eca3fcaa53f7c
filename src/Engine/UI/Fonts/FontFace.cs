using static StbTrueTypeSharp.StbTrueType;

namespace Engine.UI.Fonts;

/// <summary>The outlines of one font file.</summary>
internal sealed unsafe class FontFace
{
    private const float ItalicSlope = 0.2f;

    /// <summary>Lines at least this high, in sizes, keep Chinese text readable.</summary>
    private const float LeastLineHeight = 1.2f;

    /// <summary>All pictures reach down this far, in sizes, so that the lower edges of a line's characters lie level.</summary>
    private const float Foot = 0.21f;

    /// <summary>In pixels. Outlines made of wrong numbers cross the picture thousands of times, which takes minutes to draw.</summary>
    private const float LongestOutline = 3e5f;

    private readonly string _name;
    private readonly FontOutlines _outlines;
    private readonly stbtt_fontinfo _info;

    private FontFace(string name, FontOutlines outlines, bool isBold)
    {
        _name = name;
        _outlines = outlines;
        stbtt_fontinfo info = _info = outlines.Info;
        IsBold = isBold;
        int ascent, descent, gap;
        if (stbtt_GetFontVMetricsOS2(info, &ascent, &descent, &gap) == 0)
            stbtt_GetFontVMetrics(info, &ascent, &descent, &gap);
        float unit = stbtt_ScaleForMappingEmToPixels(info, 1f);
        float own = (ascent - descent) * unit, height = MathF.Max(own + MathF.Max(gap, 0) * unit, LeastLineHeight);
        Ascent = ascent * unit + (height - own) / 2f;
        Descent = height - Ascent;
    }

    /// <summary>Whether the outlines themselves are bold.</summary>
    public bool IsBold { get; }

    /// <summary>From the baseline to the top of a line, for size 1.</summary>
    public float Ascent { get; }

    /// <summary>From the baseline down to the bottom of a line, for size 1.</summary>
    public float Descent { get; }

    /// <param name="name">For messages.</param>
    /// <param name="isBold">Whether the outlines themselves are bold.</param>
    /// <exception cref="InvalidDataException">This is no font, or a damaged one.</exception>
    public static FontFace Read(ReadOnlySpan<byte> file, string name, bool isBold = false)
        => new(name, FontOutlines.Read(file), isBold);

    /// <inheritdoc cref="Read(ReadOnlySpan{byte}, string, bool)"/>
    public static FontFace Read(Stream file, string name, bool isBold = false) => new(name, FontOutlines.Read(file), isBold);

    /// <inheritdoc cref="Read(ReadOnlySpan{byte}, string, bool)"/>
    public static FontFace Read(string path)
    {
        using FileStream file = File.OpenRead(path);
        return Read(file, path);
    }

    /// <summary>The number of a character's outline; 0 when the font hasn't got it.</summary>
    public int FindGlyph(int codePoint)
        => stbtt_FindGlyphIndex(_info, codePoint) is >= 0 and int glyph && glyph < _info.numGlyphs ? glyph : 0;

    public int AdvanceOf(int glyph, int size)
    {
        int advance, bearing;
        stbtt_GetGlyphHMetrics(_info, glyph, &advance, &bearing);
        return (int)MathF.Round(advance * stbtt_ScaleForMappingEmToPixels(_info, size));
    }

    /// <summary>Draws an outline; bold and italic are imitated where the font has no outlines for them.</summary>
    public GlyphBitmap Draw(int glyph, int size, FontStyle style)
    {
        float scale = stbtt_ScaleForMappingEmToPixels(_info, size);
        bool thickens = (style & FontStyle.Bold) != 0 && !IsBold;
        int thickness = thickens ? Math.Max(1, size / 24) : 0;
        int advance = AdvanceOf(glyph, size) + thickness;
        GlyphBitmap empty = new(advance, 0, 0, 0, 0, 0, []);
        if (!_outlines.IsSound(glyph))
        {
            Log.Warning($"character {glyph} of the font {_name} is damaged");
            return empty;
        }
        stbtt_vertex* outline;
        int count = stbtt_GetGlyphShape(_info, glyph, &outline);
        if (count == 0)
            return empty;
        if ((style & FontStyle.Italic) != 0)
            Slant(outline, count);
        (int left, int bottom, int right, int top) = BoxOf(outline, count, scale);
        int foot = Math.Max(0, bottom + (int)MathF.Ceiling(size * Foot));
        bottom -= foot;
        int width = right - left + thickness, height = top - bottom;
        if (Math.Max(width, height) > GlyphAtlas.LargestPicture || LengthOf(outline, count) * scale > LongestOutline)
        {
            stbtt_FreeShape(_info, outline); // it could never be shown, or not be drawn in time
            return empty;
        }
        byte[] pixels = new byte[width * height];
        fixed (byte* target = pixels)
        {
            stbtt__bitmap bitmap = new() { w = width, h = height, stride = width, pixels = target };
            stbtt_Rasterize(&bitmap, 0.35f, outline, count, scale, scale, 0f, 0f, left, -top, 1, null, true);
        }
        stbtt_FreeShape(_info, outline);
        for (int pass = 0; pass < thickness; pass++)
            Thicken(pixels, width);
        return new(advance, left, bottom, width, height, foot, pixels);
    }

    private static void Slant(stbtt_vertex* outline, int count)
    {
        for (int i = 0; i < count; i++)
        {
            outline[i].x += (short)(outline[i].y * ItalicSlope);
            outline[i].cx += (short)(outline[i].cy * ItalicSlope);
            outline[i].cx1 += (short)(outline[i].cy1 * ItalicSlope);
        }
    }

    /// <summary>The whole pixels that an outline may touch.</summary>
    private static (int Left, int Bottom, int Right, int Top) BoxOf(stbtt_vertex* outline, int count, float scale)
    {
        float left = float.MaxValue, bottom = float.MaxValue, right = float.MinValue, top = float.MinValue;
        void Include(short x, short y)
        {
            left = MathF.Min(left, x * scale);
            right = MathF.Max(right, x * scale);
            bottom = MathF.Min(bottom, y * scale);
            top = MathF.Max(top, y * scale);
        }
        for (int i = 0; i < count; i++)
        {
            Include(outline[i].x, outline[i].y);
            if (outline[i].type >= STBTT_vcurve)
                Include(outline[i].cx, outline[i].cy);
            if (outline[i].type == STBTT_vcubic)
                Include(outline[i].cx1, outline[i].cy1);
        }
        return ((int)MathF.Floor(left), (int)MathF.Floor(bottom), (int)MathF.Ceiling(right), (int)MathF.Ceiling(top));
    }

    /// <summary>About how long an outline is, in the font's units.</summary>
    private static float LengthOf(stbtt_vertex* outline, int count)
    {
        float length = 0f;
        for (int i = 1; i < count; i++)
        {
            if (outline[i].type != STBTT_vmove)
                length += MathF.Abs(outline[i].x - outline[i - 1].x) + MathF.Abs(outline[i].y - outline[i - 1].y);
            if (outline[i].type >= STBTT_vcurve)
                length += MathF.Abs(outline[i].x - outline[i].cx) + MathF.Abs(outline[i].y - outline[i].cy);
        }
        return length;
    }

    /// <summary>Widens every stroke by a pixel to the right.</summary>
    private static void Thicken(byte[] pixels, int width)
    {
        for (int i = pixels.Length - 1; i > 0; i--)
        {
            if (i % width != 0)
                pixels[i] = Math.Max(pixels[i], pixels[i - 1]);
        }
    }
}
