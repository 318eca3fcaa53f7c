using Client.Sounds;
using Engine.Audio;
using Engine.Sequences;

namespace Client.Drama.Sequences;

/// <summary>Plays a source as loud as the player has story scenes. It is a noise, unless a <see cref="CinemaAudioEx"/> calls it music.</summary>
public sealed class SoundAction : CutsceneAction
{
    public AudioSource? Source;

    /// <summary>From 0 to 1, for a player who hears everything at full volume.</summary>
    public float Volume = 1f;

    public override void Trigger()
    {
        if (!Source.Exists())
            return;
        SetVolume(Source);
        Source.Play();
    }

    public override void End() => Source.IfExists()?.Stop();

    public override void Hold(bool isHeld)
    {
        if (!Source.Exists())
            return;
        SetVolume(Source);
        if (isHeld)
            Source.Pause();
        else
            Source.Play();
    }

    private void SetVolume(AudioSource source)
        => source.Volume = Volume * (GetComponent<CinemaAudioEx>() is { m_isMusic: true } ? StaticAttributes.MusicVolume : StaticAttributes.SoundVolume);
}
