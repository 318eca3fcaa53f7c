namespace Engine.UI.Fonts;

/// <summary>A rasterised character before it gets into the atlas: one byte of coverage a pixel, rows from the top.</summary>
/// <param name="Advance">From this character to the next, in pixels.</param>
/// <param name="X">Where the picture begins, from the character's place.</param>
/// <param name="Y">Its lower edge, from the baseline.</param>
/// <param name="Foot">How many rows at the lower edge are empty.</param>
internal readonly record struct GlyphBitmap(int Advance, int X, int Y, int Width, int Height, int Foot, byte[] Pixels)
{
    /// <summary>What stands for a character that no font has.</summary>
    /// <param name="size">Of the text, in pixels.</param>
    public static GlyphBitmap Box(int size)
    {
        int advance = BoxWidth(size), gap = Math.Max(size / 16, 1), width = Math.Max(advance - 2 * gap, 1), height = Math.Max(size * 3 / 4, 1);
        byte[] pixels = new byte[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, width);
            if (Math.Min(Math.Min(x, width - 1 - x), Math.Min(y, height - 1 - y)) < gap)
                pixels[i] = byte.MaxValue;
        }
        return new(advance, gap, 0, width, height, 0, pixels);
    }

    /// <summary>From the box to the next character, in pixels.</summary>
    public static int BoxWidth(int size) => Math.Max(size * 5 / 8, 1);
}
