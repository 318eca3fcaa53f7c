namespace Engine.Audio;

/// <summary>Tells the mixer each frame how every sound reaches the listener.</summary>
internal sealed class AudioSystem : FrameSystem
{
    /// <summary>As many sounds as can be told apart, and more than a phone's processor liked.</summary>
    private const int MostHeard = 32;

    /// <summary>The part of a sound's power that the head keeps from the far ear. All of it would be like a plug in that ear.</summary>
    private const float HeadShadow = 0.9f;

    private static readonly Comparison<Sound> ByImportance = (a, b)
        => a.Source.Priority != b.Source.Priority ? a.Source.Priority - b.Source.Priority : b.Loudness.CompareTo(a.Loudness);

    private readonly List<Sound> _sounds = [];
    private readonly List<IVoice> _others = [];
    private readonly float[] _unheard = new float[2048];
    private bool _isChanged;

    public AudioSystem() => AudioOutput.Mixer = Mixer;

    public Mixer Mixer { get; } = new();

    /// <inheritdoc cref="AudioListener.Volume"/>
    public float Volume { get; set; } = 1f;

    /// <summary>Plays a clip from its beginning; its source says how it sounds, also later on.</summary>
    public Voice Start(AudioSource source, AudioClip clip)
    {
        Sound sound = new(source, new Voice(clip));
        Steer(sound);
        _sounds.Add(sound);
        _isChanged = true;
        return sound.Voice;
    }

    /// <summary>Plays something that no source steers, such as a movie's sound.</summary>
    public void Add(IVoice voice)
    {
        _others.Add(voice);
        _isChanged = true;
    }

    public void StopAll(AudioSource source)
    {
        foreach (Sound sound in _sounds)
        {
            if (sound.Source == source)
                sound.Voice.Stop();
        }
    }

    /// <summary>Without a sound device time passes for the sounds all the same.</summary>
    public override void BeginFrame()
    {
        if (AudioOutput.IsOpen)
            return;
        for (int left = (int)(Clock.UnscaledFrameTime * Mixer.Frequency) * 2; left > 0; left -= _unheard.Length)
            Mixer.Mix(_unheard.AsSpan(0, Math.Min(left, _unheard.Length)));
    }

    /// <remarks>Runs after all late calls, when listener and sources are where they will be seen.</remarks>
    public override void LayOut()
    {
        _isChanged |= _sounds.RemoveAll(sound => sound.Voice.IsFinished) + _others.RemoveAll(voice => voice.IsFinished) > 0;
        foreach (Sound sound in _sounds)
            Steer(sound);
        if (_sounds.Count > MostHeard)
        {
            _sounds.Sort(ByImportance);
            for (int i = MostHeard; i < _sounds.Count; i++)
                _sounds[i].Voice.SetLoudness(0f, 0f);
        }
        Mixer.Volume = Volume;
        if (_isChanged)
            Mixer.Voices = [.. _sounds.Select(sound => sound.Voice), .. _others];
        _isChanged = false;
    }

    public override void ShutDown()
    {
        Mixer.Voices = [];
        if (AudioOutput.Mixer == Mixer)
            AudioOutput.Mixer = null;
    }

    private static void Steer(Sound sound)
    {
        AudioSource source = sound.Source;
        if (!source.IsActiveAndEnabled)
            return; // it is fading out
        float volume = source.Mute ? 0f : source.Volume;
        (float left, float right) = source.SpatialBlend > 0f ? Place(source) : (1f, 1f);
        sound.Voice.SetLoudness(volume * left, volume * right);
        sound.Voice.Speed = source.Pitch;
        sound.Voice.IsLooping = source.Loop;
        sound.Loudness = volume * Math.Max(left, right);
    }

    /// <summary>How much of a source reaches each ear.</summary>
    private static (float Left, float Right) Place(AudioSource source)
    {
        float spatial = source.SpatialBlend, flat = 1f - spatial;
        if (World.Active<AudioListener>().Last?.Transform is not { } listener)
            return (flat, flat);
        Vector3 away = source.Transform.Position - listener.Position;
        float distance = away.Length();
        float range = source.MaxDistance - source.MinDistance;
        float near = range > 0f
            ? 1f - Math.Clamp((distance - source.MinDistance) / range, 0f, 1f)
            : distance <= source.MinDistance ? 1f : 0f;
        // Negative on the left, positive on the right; what is in front is equally loud for both ears.
        float side = distance > 0.0001f ? Math.Clamp(Vector3.Dot(away / distance, listener.Right), -1f, 1f) * HeadShadow : 0f;
        float left = Math.Min(1f, MathF.Sqrt(1f - side)), right = Math.Min(1f, MathF.Sqrt(1f + side));
        return (flat + spatial * near * left, flat + spatial * near * right);
    }

    private sealed record Sound(AudioSource Source, Voice Voice)
    {
        public float Loudness { get; set; }
    }
}
