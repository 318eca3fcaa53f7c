using Engine.Audio;

namespace Client.Sounds;

/// <summary>Lets the sound that a scene has on this object be as loud as the channel of music.</summary>
public sealed class SoundAutoBinding : ScriptComponent
{
    private SoundCacheMan? _sounds;
    private AudioSource? _source;

    public override void OnStart()
    {
        _sounds = SoundCacheMan.Instance;
        _source = GetComponent<AudioSource>();
        _sounds.AddAudioSourceToSoundType(_sounds.BACKGROUND, _source);
    }

    public override void OnDestroy()
    {
        if (!_sounds.Exists())
            return;
        _sounds.RemoveAudioSourceToSoundType(_sounds.BACKGROUND, _source);
        _sounds.UpdateAudioSourceInSoundType(_sounds.BACKGROUND);
    }
}
