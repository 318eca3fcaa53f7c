using Client.Sounds;
using Engine.Audio;

namespace Client.Skills.Units;

/// <summary>Plays one sound at a time from a fixed place, with fades at both ends.</summary>
internal sealed class UnitSound
{
    private readonly AudioSource _source;
    private readonly TweenSound _fadeIn, _fadeOut;

    public UnitSound()
    {
        GameObject place = new("audio");
        _source = place.AddComponent<AudioSource>();
        _source.PlayOnEnable = false;
        _fadeOut = place.AddComponent<TweenSound>();
        _fadeIn = place.AddComponent<TweenSound>();
        _fadeIn.Enabled = _fadeOut.Enabled = false;
    }

    /// <summary>When the sound is over, in game time.</summary>
    public float EndTime { get; private set; }

    /// <summary>False once its scene is gone.</summary>
    public bool Exists => _source.Exists();

    public void Play(Vector3 position, AudioClip clip, float fadeIn, float fadeOut, float length, float volume, bool isFlat)
    {
        _source.Transform.Position = position;
        _source.SpatialBlend = isFlat ? 0f : 1f;
        _source.Clip = clip;
        _source.Volume = volume;
        EndTime = Clock.Time + length;
        Fade(_fadeOut, volume, 0f, fadeOut, delay: length - fadeOut);
        Fade(_fadeIn, 0f, volume, fadeIn, delay: 0f);
        _source.Play();
    }

    public void Stop()
    {
        _source.Stop();
        _fadeIn.Enabled = _fadeOut.Enabled = false;
    }

    /// <summary>Goes away when the sound is over.</summary>
    public void Release() => _source.GameObject.Destroy(EndTime - Clock.Time);

    private static void Fade(TweenSound tween, float from, float to, float seconds, float delay)
    {
        tween.Enabled = false;
        if (seconds <= 0f)
            return;
        (tween.from, tween.to, tween.Duration, tween.Delay) = (from, to, seconds, delay);
        tween.ResetToBeginning();
        tween.PlayForward();
    }
}
