/*
 * Checks textures through their pixels: a round trip through PNG, the refusal of broken files, and
 * blending in a format with one channel. The tests share no state, and each makes its own
 * textures.
 */
using Engine.Rendering;

namespace Engine.Tests.Rendering;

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
        // The last of the six pixels lands at index 1 * 3 + 2 = 5. RGB24 stores no alpha, so its 7
        // comes back as 255, while ARGB32 keeps it.
        Assert.Equal(new Color32(6, 9, 8, alpha), read.GetPixel(2, 1));
    }

    [Fact]
    public void DamagedPictureLeavesTheTextureAlone()
    {
        Texture2D texture = new(4, 4);
        byte[] file = texture.EncodeToPng();
        Assert.False(texture.LoadImage(file.AsSpan(0, 20)));
        Assert.False(texture.LoadImage("no picture"u8));
        Assert.False(texture.LoadImage([]));
        Assert.Equal(4, texture.Width);
        Assert.Null(Texture2D.FromImage([1, 2, 3]));
    }

    [Fact]
    public void AlphaTextureKeepsOneChannelAndBlendsBetweenPixels()
    {
        Texture2D texture = new(2, 1, TextureFormat.Alpha8, mipmaps: false) { Wrap = TextureWrap.Clamp };
        texture.SetPixels([new(0, 0, 0, 0), new(0, 0, 0, 200)]);
        Assert.Equal(2, texture.Bytes.Length);
        // The middle lies halfway between alpha 0 and 200, hence 100. At the left border clamping
        // repeats the first pixel, so nothing of the 200 mixes in.
        Assert.Equal(100f / 255f, texture.GetPixelBilinear(0.5f, 0.5f).A, 0.01f);
        Assert.Equal(0f, texture.GetPixelBilinear(0f, 0.5f).A, 0.01f);
    }
}
