using System.Buffers.Binary;
using System.IO.Hashing;

namespace HLVEngine.Voice;

/// <summary>The codec of voice messages.</summary>
/// <remarks>
/// A message is a checksum of all that follows it, the number of samples, and 4 bits for each of them. Messages come from
/// other players, so one that isn't exactly what it says has no samples.
/// </remarks>
public static class VoiceModule
{
    /// <summary>The one way to compress that the library knows.</summary>
    private const int KnownMode = 5;

    private const int HeaderSize = 8;

    /// <summary>Five minutes of the best quality: nobody's message fills the memory of others.</summary>
    private const int MostSamples = 5 * 60 * 48_000;

    private const float Loudest = 32768f;

    /// <summary>The exact size of a message; 0 when there can't be one.</summary>
    public static int AudioCode_CalcCompressSize(int sampleCount, int mode)
        => mode == KnownMode && sampleCount is > 0 and <= MostSamples ? HeaderSize + (sampleCount + 1) / 2 : 0;

    /// <param name="samples">From -1 to 1.</param>
    /// <param name="message">As large as <see cref="AudioCode_CalcCompressSize"/> says.</param>
    public static bool AudioCode_Compress(ReadOnlySpan<float> samples, Span<byte> message, int mode)
    {
        if (message.IsEmpty || message.Length != AudioCode_CalcCompressSize(samples.Length, mode))
            return false;
        VoiceCoder coder = new();
        for (int i = 0; i < samples.Length; i++)
            Put(message, i, coder.Encode((int)(Math.Clamp(samples[i], -1f, 1f) * Loudest)));
        BinaryPrimitives.WriteInt32LittleEndian(message[sizeof(uint)..], samples.Length);
        BinaryPrimitives.WriteUInt32LittleEndian(message, Crc32.HashToUInt32(message[sizeof(uint)..]));
        return true;
    }

    /// <summary>As the other form, from samples of 16 bits. An odd last byte doesn't count.</summary>
    public static bool AudioCode_Compress_PCM(ReadOnlySpan<byte> samples, Span<byte> message, int mode)
    {
        float[] levels = new float[samples.Length / sizeof(short)];
        for (int i = 0; i < levels.Length; i++)
            levels[i] = BinaryPrimitives.ReadInt16LittleEndian(samples[(i * sizeof(short))..]) / Loudest;
        return AudioCode_Compress(levels, message, mode);
    }

    /// <summary>How many samples a message holds; 0 when it is damaged.</summary>
    public static int AudioCode_CalcDecompressSize(ReadOnlySpan<byte> message)
    {
        if (message.Length < HeaderSize)
            return 0;
        int count = BinaryPrimitives.ReadInt32LittleEndian(message[sizeof(uint)..]);
        bool isWhole = message.Length == AudioCode_CalcCompressSize(count, KnownMode)
            && BinaryPrimitives.ReadUInt32LittleEndian(message) == Crc32.HashToUInt32(message[sizeof(uint)..]);
        return isWhole ? count : 0;
    }

    /// <param name="message">From anywhere.</param>
    /// <param name="samples">As many as <see cref="AudioCode_CalcDecompressSize"/> says.</param>
    public static bool AudioCode_Decompress(ReadOnlySpan<byte> message, Span<float> samples)
    {
        if (samples.IsEmpty || samples.Length != AudioCode_CalcDecompressSize(message))
            return false;
        VoiceCoder coder = new();
        for (int i = 0; i < samples.Length; i++)
            samples[i] = coder.Decode(message[HeaderSize + i / 2] >> (i % 2 * 4) & 15) / Loudest;
        return true;
    }

    private static void Put(Span<byte> message, int index, int code)
    {
        ref byte pair = ref message[HeaderSize + index / 2];
        pair = (byte)(index % 2 == 0 ? code : pair | code << 4);
    }
}
