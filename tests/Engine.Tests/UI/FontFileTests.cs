using Engine.UI.Fonts;

namespace Engine.Tests.UI;

public sealed class FontFileTests
{
    [Fact]
    public void FontWithAFlippedBitIsRefused()
    {
        byte[] file = ReadFile();
        Assert.True(Font.FromFile(file).HasCharacter('中'));

        for (int position = 200; position < file.Length; position += file.Length / 40)
        {
            file[position] ^= 4;
            Assert.Throws<InvalidDataException>(() => Font.FromFile(file));
            file[position] ^= 4;
        }
        Assert.Throws<InvalidDataException>(() => Font.FromFile(file.AsSpan(0, file.Length / 2)));
    }

    [Fact]
    public void TextsThatNeedMoreThanTheTextureHoldsDontEmptyItAgainAndAgain()
    {
        Font font = Font.FromFile(ReadFile());
        string text = string.Concat(Enumerable.Range('\u5000', 200).Select(character => (char)character));
        font.RequestCharacters(text, 500);
        int version = font.TextureVersion;
        font.RequestCharacters(text, 500);
        Assert.Equal(version, font.TextureVersion);
    }

    private static byte[] ReadFile()
    {
        using Stream stream = typeof(Font).Assembly.GetManifestResourceStream("fonts/sans-regular.otf")!;
        byte[] file = new byte[stream.Length];
        stream.ReadExactly(file);
        return file;
    }
}
