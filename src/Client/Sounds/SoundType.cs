using Engine.Audio;

namespace Client.Sounds;

/// <summary>A channel: sounds that are switched and counted together. The players that it has at the moment are its children.</summary>
public sealed class SoundType : Component
{
    private const float EvictionFade = 1f;

    /// <summary>Sources that aren't players but are as loud as the channel.</summary>
    private readonly List<AudioSource> _followers = [];

    /// <summary>Whether new players start muted.</summary>
    public bool Mute { get; set; }

    /// <summary>How many players may sound at once; 0: none.</summary>
    public int MaxCount { get; set; } = 1;

    public float Volume
    {
        get;
        set
        {
            field = value;
            foreach (SoundOne player in GetComponentsInChildren<SoundOne>())
                player.volume = value;
            foreach (AudioSource follower in _followers.Where(follower => follower.Exists()))
                follower.Volume = value;
        }
    } = 0.5f;

    public void AddDynAudioSource(AudioSource source)
    {
        source.Volume = Volume;
        _followers.Add(source);
    }

    public void RemoveDynAudioSource(AudioSource source) => _followers.Remove(source);

    /// <summary>Forgets the sources that are gone.</summary>
    public void UpdateDynAudioSource() => _followers.RemoveAll(source => !source.Exists());

    public void MutePlayers(bool mute)
    {
        foreach (SoundOne player in GetComponentsInChildren<SoundOne>())
            player.mute = mute;
    }

    /// <summary>Makes room for one more sound, at the cost of the least important one if need be.</summary>
    /// <param name="priority">0 is the most important.</param>
    /// <returns>False when the channel is closed, or all others are at least as important.</returns>
    public bool MakeRoom(int priority)
    {
        if (MaxCount <= 0)
            return false;
        int count = 0;
        SoundOne? least = null;
        foreach (Transform child in Transform.Children)
        {
            if (child.GetComponent<SoundOne>() is not { m_playing: true } player)
                continue;
            count++;
            if (least is null || player.Source.Priority > least.Source.Priority)
                least = player;
        }
        if (count < MaxCount)
            return true;
        if (least is null || priority >= least.Source.Priority)
            return false;
        least.Stop(EvictionFade);
        return true;
    }
}
