namespace Engine.Audio;

/// <summary>A sound, ready to be played: read from a file, recorded, or made of numbers.</summary>
[ForScripts]
public sealed class AudioClip : EngineObject
{
    private readonly float[] _samples; // from -1 to 1, the channels interleaved

    /// <summary>Makes a silent clip to be filled.</summary>
    /// <param name="name">For messages.</param>
    /// <param name="frameCount">The length: how many samples each channel has.</param>
    /// <param name="channels">1 or 2; further ones are kept but not heard.</param>
    /// <param name="frequency">Samples a second for each channel.</param>
    public AudioClip(string name, int frameCount, int channels, int frequency)
        : this(name, new float[checked(frameCount * channels)], channels, frequency)
    {
    }

    internal AudioClip(string name, float[] samples, int channels, int frequency)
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

    internal ReadOnlySpan<float> Samples => _samples;

    /// <summary>Reads a WAV, OGG or MP3 file. Any thread may.</summary>
    /// <exception cref="InvalidDataException">The file is damaged or of another kind.</exception>
    public static AudioClip FromFile(ReadOnlySpan<byte> file, string name = "") => SoundFile.Read(file, name);

    /// <summary>Writes samples, the channels interleaved. What doesn't fit is left out.</summary>
    public void SetSamples(ReadOnlySpan<float> samples, int startFrame = 0)
    {
        Span<float> target = _samples.AsSpan(ToIndex(startFrame));
        samples[..Math.Min(samples.Length, target.Length)].CopyTo(target);
    }

    /// <summary>Reads samples, the channels interleaved. What lies behind the end is silence.</summary>
    [NotForScripts]
    public void GetSamples(Span<float> samples, int startFrame = 0)
    {
        ReadOnlySpan<float> source = _samples.AsSpan(ToIndex(startFrame));
        int count = Math.Min(samples.Length, source.Length);
        source[..count].CopyTo(samples);
        samples[count..].Clear();
    }

    private int ToIndex(int startFrame)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(startFrame);
        return Math.Min(startFrame, FrameCount) * Channels;
    }
}
