/*
 * Copies recorded samples from an SDL stream into a clip, only when asked. Begin takes over the
 * stream, ReadPosition drains it block by block through Write, and End drains it once more before
 * destroying it. The clip field marks a running recording; the stream pointer counts only while it
 * is set.
 */
using SDL;

namespace Engine.Audio;

/// <summary>What <see cref="Microphone"/> is recording in the running world, if anything.</summary>
internal sealed unsafe class Recording : WorldSystem
{
    private readonly float[] _block = new float[4096];
    private SDL_AudioStream* _stream;
    private AudioClip? _clip;
    private bool _isLooping;
    private int _position;

    public bool IsOn => _clip is not null;

    /// <param name="stream">Belongs to the recording.</param>
    /// <param name="isLooping">Whether it goes on from the clip's beginning once the clip is full.</param>
    public void Begin(SDL_AudioStream* stream, AudioClip clip, bool isLooping)
    {
        // Microphone.Start checks IsOn first; an earlier stream would be overwritten here without
        // being destroyed.
        _stream = stream;
        (_clip, _isLooping, _position) = (clip, isLooping, 0);
    }

    /// <inheritdoc cref="Microphone.ReadPosition"/>
    public int ReadPosition()
    {
        while (_clip is not null && ReadBlock() is > 0 and int count)
            Write(_clip, _block.AsSpan(0, count));
        return _position;
    }

    /// <inheritdoc cref="Microphone.End"/>
    public void End()
    {
        if (!IsOn)
            return;
        // Fetches what the stream still holds, which is lost once it is destroyed.
        ReadPosition();
        SDL3.SDL_DestroyAudioStream(_stream);
        _clip = null;
    }

    public override void ShutDown() => End();

    /// <summary>
    /// An error gives -1, which the integer division turns into 0, so the reading loop ends.
    /// </summary>
    private int ReadBlock()
    {
        fixed (float* samples = _block)
            return SDL3.SDL_GetAudioStreamData(_stream, (nint)samples, _block.Length * sizeof(float)) / sizeof(float);
    }

    private void Write(AudioClip clip, ReadOnlySpan<float> samples)
    {
        // With 48,000 frames, position 47,000 and 4,096 samples, 1,000 fit; looping puts 3,096 at
        // the beginning, otherwise they are dropped.
        while (samples.Length > 0 && _position < clip.FrameCount)
        {
            int count = Math.Min(samples.Length, clip.FrameCount - _position);
            clip.SetSamples(samples[..count], _position);
            samples = samples[count..];
            _position += count;
            if (_isLooping && _position == clip.FrameCount)
                _position = 0;
        }
    }
}
