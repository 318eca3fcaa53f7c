namespace Engine.Audio;

/// <summary>Something that the mixer plays.</summary>
internal interface IVoice
{
    bool IsFinished { get; }

    /// <summary>Adds its sound to a block of stereo frames. Runs on the sound device's thread.</summary>
    void Play(Span<float> output, int frequency);
}
