using System.Buffers.Binary;
using System.IO.Compression;
using System.IO.Hashing;
using System.Runtime.InteropServices;
using Engine.Assets;

namespace Engine.Rendering.Textures;

/// <summary>Reads a PNG file of the usual kinds: 8 bits for each of three or four colours, row after row.</summary>
/// <remarks>Most pictures are such files, and with the system's inflation they load several times faster than through a decoder in C#.</remarks>
internal static class PngReader
{
    public const int LongestExpansion = 1032; // what a byte can hold at best

    private static readonly byte[] Signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    public static bool IsPng(ReadOnlySpan<byte> file) => file.StartsWith(Signature);

    /// <summary>Whether a PNG file isn't of the usual kinds.</summary>
    public static bool IsRare(ReadOnlySpan<byte> file)
        => file.Length > 28 && ((file[24], file[25], file[28]) is not (8, 2 or 6, 0) || file.IndexOf("tRNS"u8) >= 0);

    /// <exception cref="InvalidDataException">The file is damaged, or the picture is too large.</exception>
    /// <exception cref="EndOfStreamException">Pixels are missing.</exception>
    public static DecodedImage Read(ReadOnlySpan<byte> file, int mostPixels)
    {
        using NativeBytes packed = new(file.Length);
        return Read(file, mostPixels, packed.GetSpan());
    }

    /// <param name="mostPixels">Larger pictures are refused.</param>
    /// <param name="packed">Room for all parts of the pixels, one after the other: as long as the file.</param>
    private static unsafe DecodedImage Read(ReadOnlySpan<byte> file, int mostPixels, Span<byte> packed)
    {
        int width = 0, height = 0, bytesPerPixel = 0, packedLength = 0;
        file = file[Signature.Length..];
        for (bool isFirst = true; file.Length >= 12; isFirst = false) // length, name, content, checksum
        {
            uint length = BinaryPrimitives.ReadUInt32BigEndian(file);
            Require(length <= file.Length - 12, "cut");
            ReadOnlySpan<byte> name = file.Slice(4, 4), content = file.Slice(8, (int)length);
            bool isNeeded = (name[0] & 0x20) == 0;
            Require(!isNeeded || Crc32.HashToUInt32(file.Slice(4, 4 + (int)length)) == BinaryPrimitives.ReadUInt32BigEndian(file[(8 + (int)length)..]), "damaged");
            Require(isFirst == name.SequenceEqual("IHDR"u8), "without a header");
            if (isFirst)
            {
                Require(length == 13, "damaged");
                width = BinaryPrimitives.ReadInt32BigEndian(content);
                height = BinaryPrimitives.ReadInt32BigEndian(content[4..]);
                bytesPerPixel = content[9] == 6 ? 4 : 3;
                Require(width > 0 && height > 0 && (long)width * height <= mostPixels, $"of {width} x {height} pixels");
            }
            else if (name.SequenceEqual("IDAT"u8))
            {
                content.CopyTo(packed[packedLength..]);
                packedLength += content.Length;
            }
            else if (name.SequenceEqual("IEND"u8))
                break;
            file = file[(12 + (int)length)..];
        }
        Require(width > 0, "without a header");
        Require((long)width * height * bytesPerPixel <= (long)packedLength * LongestExpansion, "cut");
        MipChain pixels = new(width, height);
        try
        {
            fixed (byte* start = packed)
                ReadPixels(new UnmanagedMemoryStream(start, packedLength), pixels, bytesPerPixel);
        }
        catch
        {
            pixels.Dispose();
            throw;
        }
        return new(pixels, HasAlpha: bytesPerPixel == 4);
    }

    private static void ReadPixels(Stream data, MipChain pixels, int bytesPerPixel)
    {
        using ZLibStream inflated = new(data, CompressionMode.Decompress);
        Span<byte> line = new byte[pixels.Width * bytesPerPixel], above = new byte[line.Length];
        for (int y = pixels.Height - 1; y >= 0; y--)
        {
            int filter = inflated.ReadByte(); // tells how the row is written
            inflated.ReadExactly(line);
            Restore(filter, line, above, bytesPerPixel);
            Span<Color32> row = pixels[0].Slice(y * pixels.Width, pixels.Width);
            if (bytesPerPixel == 4)
                MemoryMarshal.Cast<byte, Color32>(line).CopyTo(row);
            else
                AddAlpha(line, row);
            Span<byte> free = above;
            above = line;
            line = free;
        }
    }

    private static void AddAlpha(ReadOnlySpan<byte> line, Span<Color32> row)
    {
        for (int x = 0, source = 0; x < row.Length; x++, source += 3)
            row[x] = new(line[source], line[source + 1], line[source + 2]);
    }

    /// <summary>A row holds its differences from its neighbours, of one of five kinds.</summary>
    private static void Restore(int filter, Span<byte> line, ReadOnlySpan<byte> above, int step)
    {
        above = above[..line.Length]; // spares the loops their range checks
        switch (filter)
        {
            case 0:
                break;
            case 1:
                for (int i = step; i < line.Length; i++)
                    line[i] += line[i - step];
                break;
            case 2:
                for (int i = 0; i < line.Length; i++)
                    line[i] += above[i];
                break;
            case 3:
                for (int i = 0; i < line.Length; i++)
                    line[i] += (byte)(((i < step ? 0 : line[i - step]) + above[i]) / 2);
                break;
            case 4:
                for (int i = 0; i < line.Length; i++)
                    line[i] += i < step ? above[i] : Nearest(line[i - step], above[i], above[i - step]);
                break;
            default:
                throw new InvalidDataException("the picture is damaged");
        }
    }

    /// <summary>The Paeth predictor: whichever of the three neighbours lies closest to left + above - corner.</summary>
    private static byte Nearest(int left, int above, int corner)
    {
        int toLeft = Math.Abs(above - corner), toAbove = Math.Abs(left - corner), toCorner = Math.Abs(left + above - 2 * corner);
        return (byte)(toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner);
    }

    private static void Require(bool condition, string what)
    {
        if (!condition)
            throw new InvalidDataException($"this is a picture {what}");
    }
}
