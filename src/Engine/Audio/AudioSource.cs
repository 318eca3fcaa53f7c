using Engine.Scene.Saving;

namespace Engine.Audio;

/// <summary>Plays sounds from where its object is. Falls silent when the object or the component is switched off.</summary>
[ForScripts]
public sealed class AudioSource : Behaviour
{
    private Voice? _voice;

    [Saved]
    public AudioClip? Clip { get; set; }

    /// <summary>From 0 to 1.</summary>
    [Saved]
    public float Volume { get; set => field = Math.Clamp(value, 0f, 1f); } = 1f;

    /// <summary>How fast and high it plays; 1 is as recorded.</summary>
    [Saved]
    public float Pitch { get; set => field = Math.Clamp(value, 0f, 8f); } = 1f;

    [Saved]
    public bool Loop { get; set; }

    [Saved]
    public bool Mute { get; set; }

    /// <summary>Plays whenever the component comes into action.</summary>
    [Saved]
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>From 0, which is always heard, to 255, which gives way first when too much plays at once.</summary>
    [Saved]
    public int Priority { get; set => field = Math.Clamp(value, 0, 255); } = 128;

    /// <summary>0: the same everywhere. 1: as loud and from the side that the place demands.</summary>
    [Saved]
    public float SpatialBlend { get; set => field = Math.Clamp(value, 0f, 1f); }

    /// <summary>Up to this distance it has its full volume; from there it falls off linearly.</summary>
    [Saved]
    public float MinDistance { get; set => field = Math.Max(value, 0f); } = 1f;

    /// <summary>From this distance on it is silent.</summary>
    [Saved]
    public float MaxDistance { get; set => field = Math.Max(value, 0f); } = 500f;

    public bool IsPlaying => _voice is { IsFinished: false, IsPaused: false };

    /// <summary>Plays the clip from its beginning; goes on with a paused one.</summary>
    public void Play()
    {
        if (_voice is { IsPaused: true, IsFinished: false })
        {
            _voice.IsPaused = false;
            return;
        }
        Stop();
        if (IsActiveAndEnabled && Clip.Exists())
            _voice = World.Current.System<AudioSystem>().Start(this, Clip);
    }

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    public void Pause() => _voice?.IsPaused = true;

    public override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    public override void OnDisable()
    {
        _voice = null;
        World.Current.System<AudioSystem>().StopAll(this);
    }
}
