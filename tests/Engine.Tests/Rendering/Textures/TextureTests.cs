/*
 * Checks textures, their smaller mipmap levels and the reading of PNG and JPG files, rare and
 * damaged ones included. MakeFile supplies an intact 40 x 30 picture, which the damage tests then
 * cut short or alter in its header. A refused file must return false and leave the 4 x 4 texture
 * it was meant for as it was.
 */
using System.Buffers.Binary;
using System.IO.Hashing;
using Engine.Rendering.Textures;
using StbImageWriteSharp;

namespace Engine.Tests.Rendering.Textures;

public sealed class TextureTests
{
    [Theory]
    [InlineData(TextureFormat.RGB24, 255)]
    [InlineData(TextureFormat.ARGB32, 7)]
    public void PictureSurvivesItsFileAndKeepsItsRowOrder(TextureFormat format, byte alpha)
    {
        Texture2D texture = new(3, 2, format, mipmaps: false);
        texture.SetPixels([new(1, 0, 0), new(2, 0, 0), new(3, 0, 0), new(4, 0, 0), new(5, 0, 0), new(6, 9, 8, 7)]);
        texture.Apply();
        byte[] file = texture.EncodeToPng();

        Texture2D read = new(1, 1);
        Assert.True(read.LoadImage(file));
        Assert.Equal((3, 2), (read.Width, read.Height));
        Assert.Equal(new Color32(1, 0, 0), read.GetPixel(0, 0)); // the lower left corner
        Assert.Equal(new Color32(6, 9, 8, alpha), read.GetPixel(2, 1));
    }

    [Theory, InlineData(4, 2), InlineData(5, 3), InlineData(1, 7), InlineData(64, 1), InlineData(1, 1)]
    public void SmallerPicturesOfATextureAreAsBrightAndEndWithOnePixel(int width, int height)
    {
        using MipChain chain = new(width, height);
        for (int i = 0; i < width * height; i++)
            chain[0][i] = new(9, (byte)(i % width % 2 * 100), 7, 8); // stripes
        chain.MakeMipmaps();
        // Each level halves the longer side and rounds down until it is 1: a 5 x 3 picture has
        // levels 5, 2 and 1 wide, and (int)log2(5) + 1 = 3.
        Assert.Equal((int)Math.Log2(Math.Max(width, height)) + 1, chain.LevelCount);
        // The stripes alternate between 0 and 100, which averages to 50. A picture one pixel wide
        // has just the column of zeros.
        byte average = (byte)(width > 1 ? 50 : 0);
        for (int level = 1; level < chain.LevelCount; level++)
            Assert.Equal(new Color32(9, average, 7, 8), chain[level][^1]);
        Assert.Equal(1, chain[chain.LevelCount - 1].Length);
    }

    /// <remarks>The pictures have 5 x 3 pixels, whose red is 10, 20, 30, 40, 10 … and whose second colour is transparent.</remarks>
    [Theory]
    [InlineData(99, "iVBORw0KGgoAAAANSUhEUgAAAAUAAAADAgMAAAFRXx39AAAADFBMVEUKAAAUAAAeAAAoAAAhcLg5AAAAAnRSTlP/YzEMAKgAAAAUSURBVHjaY2AAggYGBYYCINzYAAAMUQKy8Hx8wQAAAABJRU5ErkJggg==")] // 2 bits a pixel, interlaced
    [InlineData(0, "iVBORw0KGgoAAAANSUhEUgAAAAUAAAADEAIAAACExI7sAAAABnRSTlMUBwAAAABEwZsMAAAAHklEQVR42mPkYmcAAi4GdPIRmGSUY0cXQlbEiF83AI9FA0vF0FzQAAAAAElFTkSuQmCC")] // 48 bits a pixel
    public void RareKindsOfPngShowTheSamePicture(byte alphaOfSecond, string file)
    {
        Texture2D texture = Texture2D.FromImage(Convert.FromBase64String(file))!;
        Assert.Equal((5, 3), (texture.Width, texture.Height));
        for (int pixel = 0; pixel < 15; pixel++)
        {
            (int x, int y) = (pixel % 5, pixel / 5);
            // The top row runs 0, 1, 2, 3, 0 and each row below starts two colours further on, so
            // a row that is swapped or shifted shows up. Here y counts from the top, whereas
            // GetPixel counts from the bottom, hence 2 - y.
            int color = (x + 2 * y) % 4;
            Assert.Equal(new Color32((byte)(color * 10 + 10), 0, 0, color == 1 ? alphaOfSecond : (byte)255), texture.GetPixel(x, 2 - y));
        }
    }

    [Theory, InlineData("png"), InlineData("jpg")]
    public void PictureCutAnywhereIsDamagedAndLeavesTheTextureAlone(string kind)
    {
        byte[] file = MakeFile(kind);
        // The closing IEND chunk has 12 bytes: length, type and checksum of 4 each, with no data.
        int end = kind == "png" ? file.Length - 12 : file.Length; // PNG closes with a mark that nobody misses
        Texture2D texture = new(4, 4);
        for (int length = 0; length < end; length++)
            Assert.False(texture.LoadImage(file.AsSpan(0, length)), $"cut at {length}");
        Assert.False(texture.LoadImage("no picture"u8));
        Assert.Equal(4, texture.Width);
        // The whole file loads into the same texture, which shows that the refusals above came
        // from the cuts and not from the picture.
        Assert.True(texture.LoadImage(file));
        Assert.Equal(40, texture.Width);
    }

    [Theory, InlineData("png"), InlineData("jpg")]
    public void SmallFileThatClaimsAHugePictureTakesLittleMemory(string kind)
    {
        byte[] file = MakeFile(kind);
        if (kind == "png")
        {
            // PNG keeps the width in bytes 16 to 19 and the height in 20 to 23, highest byte
            // first. Setting the third byte of each makes 3880 x 3870 of 40 x 30, about 45 MB at
            // three bytes a pixel.
            file[18] = file[22] = 0x0F; // width and height
            // The header's checksum covers its type and 13 bytes of data, 17 in all from byte 12.
            // It must match the new size, or the file could be refused for its checksum before its
            // size matters.
            BinaryPrimitives.WriteUInt32BigEndian(file.AsSpan(29), Crc32.HashToUInt32(file.AsSpan(12, 17)));
        }
        else
        {
            // FF C0 opens the frame header of a baseline JPG. After the marker come two bytes of
            // length and one of precision, so the height starts at 5 and the width at 7, highest
            // byte first.
            int header = file.AsSpan().IndexOf((ReadOnlySpan<byte>)[0xFF, 0xC0]);
            file[header + 5] = file[header + 7] = 0x0F;
        }
        Texture2D texture = new(4, 4);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.False(texture.LoadImage(file));
        // The counter covers managed memory allocated by this thread, freed or not, so a large
        // buffer would show even if it had been collected already.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public void AlphaTextureKeepsOneChannelAndBlendsBetweenPixels()
    {
        Texture2D texture = new(2, 1, TextureFormat.Alpha8, mipmaps: false) { Wrap = TextureWrap.Clamp };
        texture.SetPixels([new(0, 0, 0, 0), new(0, 0, 0, 200)]);
        Assert.Equal(2, texture.Bytes.Length);
        Assert.Equal(100f / 255f, texture.GetPixelBilinear(0.5f, 0.5f).A, 0.01f);
        Assert.Equal(0f, texture.GetPixelBilinear(0f, 0.5f).A, 0.01f);
    }

    private static byte[] MakeFile(string kind)
    {
        Texture2D texture = new(40, 30, TextureFormat.RGB24, mipmaps: false);
        // The fixed seed gives the same noise on each run, so a cut that fails can be repeated.
        new Random(1).NextBytes(texture.Bytes);
        if (kind == "png")
            return texture.EncodeToPng();
        using MemoryStream stream = new();
        new ImageWriter().WriteJpg(texture.Bytes.ToArray(), 40, 30, ColorComponents.RedGreenBlue, stream, 90);
        return stream.ToArray();
    }
}
