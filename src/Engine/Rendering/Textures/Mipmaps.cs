namespace Engine.Rendering.Textures;

/// <summary>Makes the smaller pictures of a texture, which are shown from afar: each half as large as the one before, down to one pixel.</summary>
/// <remarks>Threads that load textures do it. Graphics drivers would keep the main thread waiting, some for a tenth of a second.</remarks>
internal static class Mipmaps
{
    public static byte[][] Make(byte[] pixels, int width, int height, int bytesPerPixel)
    {
        byte[][] levels = new byte[(int)Math.Log2(Math.Max(width, height))][];
        for (int i = 0; i < levels.Length; i++)
        {
            levels[i] = pixels = Halve(pixels, width, height, bytesPerPixel);
            (width, height) = SizeOf(1, width, height);
        }
        return levels;
    }

    /// <summary>How large a level is; 0 is the texture itself.</summary>
    public static (int Width, int Height) SizeOf(int level, int width, int height) => (Math.Max(width >> level, 1), Math.Max(height >> level, 1));

    private static byte[] Halve(byte[] pixels, int width, int height, int bytesPerPixel)
    {
        (int halfWidth, int halfHeight) = SizeOf(1, width, height);
        byte[] half = new byte[halfWidth * halfHeight * bytesPerPixel];
        int row = width * bytesPerPixel, right = width > 1 ? bytesPerPixel : 0, above = height > 1 ? row : 0;
        int target = 0;
        for (int y = 0; y < halfHeight; y++)
        {
            int source = y * 2 * row;
            for (int x = 0; x < halfWidth; x++, source += bytesPerPixel)
            {
                for (int i = 0; i < bytesPerPixel; i++, source++)
                    half[target++] = (byte)((pixels[source] + pixels[source + right] + pixels[source + above] + pixels[source + above + right] + 2) / 4);
            }
        }
        return half;
    }
}
