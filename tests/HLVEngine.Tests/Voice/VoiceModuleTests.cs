/*
 * Sends generated sine tones through VoiceModule's compression and back, and checks that broken
 * input is answered with a size of 0 or false. Tone makes the samples and Pack turns them into a
 * message; the tests then decode, damage or forge that message.
 */
using System.Buffers.Binary;
using System.IO.Hashing;
using HLVEngine.Voice;

namespace HLVEngine.Tests.Voice;

public sealed class VoiceModuleTests
{
    private const int Mode = 5;

    [Theory]
    [InlineData(8000, 8001, 0.8f)]
    [InlineData(44100, 22050, 0.1f)]
    [InlineData(8000, 1, 1f)]
    public void AToneSurvivesTheWay(int frequency, int count, float loudness)
    {
        float[] tone = Tone(frequency, count, loudness);
        // The odd byte at the end is half a sample; it must neither fail the call nor add to the
        // count.
        byte[] pcm = new byte[count * 2 + 1];
        for (int i = 0; i < count; i++)
            BinaryPrimitives.WriteInt16LittleEndian(pcm.AsSpan(i * 2), (short)(tone[i] * 32767f));
        byte[] fromFile = new byte[VoiceModule.AudioCode_CalcCompressSize(count, Mode)];
        Assert.True(VoiceModule.AudioCode_Compress_PCM(pcm, fromFile, Mode));
        // Float and 16-bit input must both decode to the same tone within the same limit.
        foreach (byte[] message in new[] { Pack(tone), fromFile })
        {
            float[] heard = new float[VoiceModule.AudioCode_CalcDecompressSize(message)];
            Assert.True(VoiceModule.AudioCode_Decompress(message, heard));
            Assert.Equal(count, heard.Length);
            // Root mean square error, as the coding is lossy: at loudness 0.8 up to 0.04 is
            // accepted.
            double noise = Math.Sqrt(tone.Zip(heard, (a, b) => (a - b) * (a - b)).Average());
            Assert.InRange(noise, 0, loudness * 0.05);
        }
    }

    [Fact]
    public void ADamagedOrCutMessageHasNoSamples()
    {
        byte[] sound = Pack(Tone(8000, 101, 0.5f));
        for (int i = 0; i < sound.Length; i++)
        {
            byte[] damaged = [.. sound];
            // Flips one bit in a fresh copy, so each round has a single damaged byte, those of the
            // checksum included.
            damaged[i] ^= 0x10;
            Assert.Equal(0, VoiceModule.AudioCode_CalcDecompressSize(damaged));
            // Cuts run from the empty message to one that lacks only its last byte.
            Assert.Equal(0, VoiceModule.AudioCode_CalcDecompressSize(sound.AsSpan(0, i)));
            Assert.False(VoiceModule.AudioCode_Decompress(damaged, new float[101]));
        }
    }

    /// <summary>The checksum is right, the length isn't.</summary>
    [Theory, InlineData(int.MaxValue), InlineData(-1), InlineData(0), InlineData(103), InlineData(100)]
    public void ALyingMessageHasNoSamples(int count)
    {
        byte[] message = Pack(Tone(8000, 101, 0.5f));
        BinaryPrimitives.WriteInt32LittleEndian(message.AsSpan(4), count);
        // Must come after the count is written: the checksum in the first four bytes covers
        // everything behind it, and a stale one would get the message refused for the wrong
        // reason.
        BinaryPrimitives.WriteUInt32LittleEndian(message, Crc32.HashToUInt32(message.AsSpan(4)));
        Assert.Equal(0, VoiceModule.AudioCode_CalcDecompressSize(message));
    }

    /// <summary>
    /// Size 0 is the refusal, even for int.MaxValue; no exception is expected.
    /// </summary>
    [Theory, InlineData(0, Mode), InlineData(-5, Mode), InlineData(int.MaxValue, Mode), InlineData(100, 4)]
    public void WhatCannotBeCompressedHasNoSize(int count, int mode) => Assert.Equal(0, VoiceModule.AudioCode_CalcCompressSize(count, mode));

    private static float[] Tone(int frequency, int count, float loudness)
        => [.. Enumerable.Range(0, count).Select(i => loudness * MathF.Sin(i * 440f * MathF.Tau / frequency))];

    /// <summary>
    /// Size and compression must use the same count and mode; the assert stops a failed compression
    /// here, before a test uses the message.
    /// </summary>
    private static byte[] Pack(float[] samples)
    {
        byte[] message = new byte[VoiceModule.AudioCode_CalcCompressSize(samples.Length, Mode)];
        Assert.True(VoiceModule.AudioCode_Compress(samples, message, Mode));
        return message;
    }
}
