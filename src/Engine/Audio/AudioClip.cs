namespace Engine.Audio;

/// <summary>A sound, ready to be played: read from a file, recorded, or made of numbers.</summary>
[ForScripts]
public sealed class AudioClip : EngineObject
{
    /// <summary>The stored number of the loudest sample, which counts as 1.</summary>
    internal const float FullScale = 32768f;

    private readonly short[] _samples; // the channels interleaved; more bits nobody would hear

    /// <summary>Makes a silent clip to be filled.</summary>
    /// <param name="name">For messages.</param>
    /// <param name="frameCount">The length: how many samples each channel has.</param>
    /// <param name="channels">1 or 2; further ones are kept but not heard.</param>
    /// <param name="frequency">Samples a second for each channel.</param>
    public AudioClip(string name, int frameCount, int channels, int frequency)
        : this(name, new short[checked(frameCount * channels)], channels, frequency)
    {
    }

    internal AudioClip(string name, short[] samples, int channels, int frequency)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(channels);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(frequency);
        Name = name;
        _samples = samples;
        Channels = channels;
        Frequency = frequency;
        FrameCount = samples.Length / channels;
    }

    public int Channels { get; }

    public int Frequency { get; }

    /// <summary>How many samples each channel has.</summary>
    public int FrameCount { get; }

    /// <summary>In seconds.</summary>
    public float Length => (float)FrameCount / Frequency;

    internal ReadOnlySpan<short> Samples => _samples;

    /// <summary>Reads a WAV, OGG or MP3 file. Any thread may.</summary>
    /// <exception cref="InvalidDataException">The file is damaged or of another kind.</exception>
    public static AudioClip FromFile(ReadOnlySpan<byte> file, string name = "") => SoundFile.Read(file, name);

    /// <summary>Writes samples from -1 to 1, the channels interleaved. What doesn't fit is left out.</summary>
    public void SetSamples(ReadOnlySpan<float> samples, int startFrame = 0)
    {
        Span<short> target = _samples.AsSpan(ToIndex(startFrame));
        Store(samples[..Math.Min(samples.Length, target.Length)], target);
    }

    /// <summary>Reads samples, the channels interleaved. What lies behind the end is silence.</summary>
    [NotForScripts]
    public void GetSamples(Span<float> samples, int startFrame = 0)
    {
        ReadOnlySpan<short> source = _samples.AsSpan(ToIndex(startFrame));
        int count = Math.Min(samples.Length, source.Length);
        for (int i = 0; i < count; i++)
            samples[i] = source[i] / FullScale;
        samples[count..].Clear();
    }

    /// <summary>Turns samples from -1 to 1 into stored ones; louder ones are cut, and what isn't finite is silence.</summary>
    internal static void Store(ReadOnlySpan<float> samples, Span<short> target)
    {
        for (int i = 0; i < samples.Length; i++)
            target[i] = float.IsFinite(samples[i]) ? short.CreateSaturating(MathF.Round(samples[i] * FullScale)) : (short)0;
    }

    private int ToIndex(int startFrame)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(startFrame);
        return Math.Min(startFrame, FrameCount) * Channels;
    }
}
