/*
 * Checks that AudioClip.FromFile turns the bytes of a sound file into the right samples and
 * refuses bytes it cannot read. Compressed sounds are real files from the Audio folder beside the
 * test binaries, while MakeWave builds wave files in memory so that format and length can be
 * chosen. Damaged input has one accepted failure, InvalidDataException.
 */
using System.Buffers.Binary;
using System.Text;
using Engine.Audio;

namespace Engine.Tests.Audio;

public sealed class SoundFileTests
{
    [Theory, InlineData("tone.ogg"), InlineData("tone.mp3")]
    public void CompressedFilesSoundLikeTheirOriginal(string file)
    {
        AudioClip clip = AudioClip.FromFile(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Audio", file)));
        Assert.Equal((1, 22050), (clip.Channels, clip.Frequency));
        Assert.InRange(clip.Length, 0.24f, 0.34f);
        float[] samples = new float[2205]; // a tenth of a second from the middle, past the codecs' silent start
        clip.GetSamples(samples, 2500);
        // Counts upward zero crossings, one a period: 440 Hz for 0.1 s gives 44, and the phase at
        // the window's start can shift that by one.
        int periods = samples.Zip(samples.Skip(1)).Count(pair => pair.First < 0f && pair.Second >= 0f);
        Assert.InRange(periods, 43, 45); // 440 Hz
        Assert.InRange(samples.Max(), 0.11f, 0.14f);
    }

    /// <summary>
    /// Each row encodes -1 and 0.5: 8 bits are unsigned, so 192 is (192 - 128) / 128, and the bytes
    /// 0, 64 are 16384 / 32768. Kind 3 holds floats. The third sample asked for lies past the end
    /// and must be 0.
    /// </summary>
    [Theory]
    [InlineData(1, 8, new byte[] { 0, 192 })]
    [InlineData(1, 16, new byte[] { 0, 128, 0, 64 })]
    [InlineData(1, 24, new byte[] { 0, 0, 128, 0, 0, 64 })]
    [InlineData(1, 32, new byte[] { 0, 0, 0, 128, 0, 0, 0, 64 })]
    [InlineData(3, 32, new byte[] { 0, 0, 128, 191, 0, 0, 0, 63 })]
    public void WaveFilesOfEachKindGiveTheSameSamples(short kind, short bits, byte[] data)
    {
        AudioClip clip = AudioClip.FromFile(MakeWave(kind, bits, data));
        float[] samples = new float[3];
        clip.GetSamples(samples);
        Assert.Equal([-1f, 0.5f, 0f], samples);
    }

    [Theory, InlineData("OggS"), InlineData("ID3"), InlineData("text")]
    public void DamageIsAlwaysToldInTheSameWay(string start)
        => Assert.Throws<InvalidDataException>(() => AudioClip.FromFile([.. Encoding.ASCII.GetBytes(start), .. new byte[40]]));

    [Fact]
    public void ATagThatClaimsTooMuchTakesNoMemoryAndNoSound()
    {
        // Four size bytes of 7 bits each claim 2^28 - 1 bytes. That must neither be allocated nor
        // swallow the sound behind the tag.
        byte[] tag = [.. "ID3"u8, 3, 0, 0, 127, 127, 127, 127];
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => AudioClip.FromFile([.. tag, .. new byte[13]]));
        Assert.InRange(AudioClip.FromFile([.. tag, .. File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Audio", "tone.mp3"))]).Length, 0.24f, 0.34f);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10 << 20);
    }

    [Fact]
    public void SoundWithoutEndIsDamaged()
        => Assert.Throws<InvalidDataException>(() => AudioClip.FromFile(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Audio", "endless.ogg"))));

    [Theory, InlineData(0), InlineData(3), InlineData(30), InlineData(45)]
    public void ACutOffFileIsDamagedOrShorterButNothingElse(int length)
    {
        byte[] file = MakeWave(1, 16, [0, 128, 0, 64])[..length];
        // Length 45 leaves one data byte, half a 16-bit frame, hence no frames.
        if (length > 44)
            Assert.Equal(0, AudioClip.FromFile(file).FrameCount);
        else
            Assert.Throws<InvalidDataException>(() => AudioClip.FromFile(file));
    }

    /// <summary>
    /// Leaves the RIFF size, byte rate and block size at 0, so the reader must do without them. The
    /// data length is stored in one byte and has to stay below 256.
    /// </summary>
    private static byte[] MakeWave(short kind, short bits, byte[] data)
    {
        byte[] header = new byte[44];
        "RIFF"u8.CopyTo(header);
        "WAVEfmt "u8.CopyTo(header.AsSpan(8));
        header[16] = 16;
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(20), kind);
        header[22] = 1;
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(24), 8000);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(34), bits);
        "data"u8.CopyTo(header.AsSpan(36));
        header[40] = (byte)data.Length;
        return [.. header, .. data];
    }
}
