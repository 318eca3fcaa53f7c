namespace Engine.Audio;

/// <summary>Mixes all voices. The sound device's thread calls it; without a device the main thread does.</summary>
internal sealed class Mixer
{
    /// <summary>Stereo frames a second that come out.</summary>
    public const int Frequency = 48_000;

    private volatile IVoice[] _voices = [];
    private volatile float _volume = 1f;

    /// <summary>What is played. The main thread hands over a new array for each change.</summary>
    public IVoice[] Voices { set => _voices = value; }

    public float Volume { set => _volume = value; }

    /// <summary>Fills a block of stereo frames.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        foreach (IVoice voice in _voices)
            voice.Play(output, Frequency);
        float volume = _volume;
        foreach (ref float sample in output)
            sample = Math.Clamp(sample * volume, -1f, 1f);
    }
}
