using Client.Core;
using HLVEngine.Voice;

namespace Client.Chat.Voice;

/// <summary>Compresses and decompresses voice messages. What can't be done gives none.</summary>
[ForScripts(OnlyMarked = true)]
public static class AudioCode
{
    /// <summary>How all players' messages are compressed.</summary>
    private const int Mode = 5;

    /// <param name="samples">From -1 to 1.</param>
    public static byte[]? Compress(ReadOnlySpan<float> samples)
    {
        byte[] message = new byte[VoiceModule.AudioCode_CalcCompressSize(samples.Length, Mode)];
        return VoiceModule.AudioCode_Compress(samples, message, Mode) ? message : null;
    }

    /// <param name="samples">With 16 bits each.</param>
    public static byte[]? CompressPcm(ReadOnlySpan<byte> samples)
    {
        byte[] message = new byte[VoiceModule.AudioCode_CalcCompressSize(samples.Length / sizeof(short), Mode)];
        return VoiceModule.AudioCode_Compress_PCM(samples, message, Mode) ? message : null;
    }

    public static float[]? Decompress(ReadOnlySpan<byte> message)
    {
        float[] samples = new float[VoiceModule.AudioCode_CalcDecompressSize(message)];
        return VoiceModule.AudioCode_Decompress(message, samples) ? samples : null;
    }

    /// <summary>There is no such codec here, so scripts always get nil.</summary>
    [ForScripts]
    public static ByteArray? opus_Compress_PCM(byte[]? samples, int frequency, int parameter) => null;
}
