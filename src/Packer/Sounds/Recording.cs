namespace Packer.Sounds;

/// <summary>A sound that is put together note by note.</summary>
public sealed class Recording(float seconds)
{
    public const int Rate = 32000;

    private readonly float[] _samples = new float[(int)(seconds * Rate)];

    /// <summary>Adds a sound that starts at some time. What reaches past the end comes in again at the start, so the recording loops.</summary>
    /// <param name="start">In seconds.</param>
    /// <param name="volume">1 is the loudest.</param>
    public Recording Add(float start, float volume, IEnumerable<float> sound)
    {
        int at = (int)(start * Rate);
        foreach (float sample in sound)
            _samples[at++ % _samples.Length] += sample * volume;
        return this;
    }

    /// <summary>The sound as a mono file of 16-bit samples.</summary>
    public byte[] ToWav()
    {
        using MemoryStream stream = new();
        using BinaryWriter writer = new(stream);
        int length = _samples.Length * sizeof(short);
        writer.Write("RIFF"u8);
        writer.Write(36 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1); // plain samples
        writer.Write((short)1); // one channel
        writer.Write(Rate);
        writer.Write(Rate * sizeof(short));
        writer.Write((short)sizeof(short));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(length);
        foreach (float sample in _samples)
            writer.Write((short)(MathF.Tanh(sample) * short.MaxValue));
        return stream.ToArray();
    }
}
