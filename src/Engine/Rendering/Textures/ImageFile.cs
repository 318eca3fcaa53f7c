using System.Runtime.InteropServices;
using StbImageSharp;

namespace Engine.Rendering.Textures;

/// <summary>Reads the pixels of picture files, which may come from anywhere.</summary>
internal static class ImageFile
{
    /// <summary>As many pixels as the largest texture in use has. Some small files claim to be far larger.</summary>
    public const int MostPixels = 4096 * 4096;

    /// <summary>How many pixels a byte can hold at best outside of PNG: a JPEG has at least one bit for each 8 x 8 of them.</summary>
    private const int MostPixelsPerByte = 8 * 64;

    /// <summary>Reads a PNG, JPEG or TGA file; none when it is damaged or too large.</summary>
    public static DecodedImage? Read(ReadOnlySpan<byte> file, int mostPixels = MostPixels)
    {
        try
        {
            return PngReader.IsPng(file) && !PngReader.IsRare(file) ? PngReader.Read(file, mostPixels) : ReadOther(file.ToArray(), mostPixels);
        }
        catch (Exception error) when (error is InvalidDataException or InvalidOperationException or IndexOutOfRangeException
            or IOException or ArgumentException or OutOfMemoryException)
        {
            return null; // the caller names the file
        }
    }

    private static DecodedImage? ReadOther(byte[] file, int mostPixels)
    {
        int mostPerByte = PngReader.IsPng(file) ? 8 * PngReader.LongestExpansion : MostPixelsPerByte;
        using EndMarkedStream stream = new(file);
        if (ImageInfo.FromStream(stream) is not { } info || stream.HasRunOut)
            return null;
        long pixels = (long)info.Width * info.Height;
        if (pixels <= 0 || pixels > Math.Min(mostPixels, (long)file.Length * mostPerByte))
            return null;
        stream.Position = 0;
        bool hasAlpha = info.ColorComponents is ColorComponents.RedGreenBlueAlpha or ColorComponents.GreyAlpha;
        ImageResult image = ImageResult.FromStream(stream, ColorComponents.RedGreenBlueAlpha);
        if (stream.HasRunOut)
            return null;
        MipChain turned = new(image.Width, image.Height);
        ReadOnlySpan<Color32> colors = MemoryMarshal.Cast<byte, Color32>(image.Data.AsSpan());
        for (int y = 0; y < image.Height; y++)
            colors.Slice((image.Height - 1 - y) * image.Width, image.Width).CopyTo(turned[0][(y * image.Width)..]);
        return new(turned, hasAlpha);
    }
}
