using Client.Core;
using Engine.Audio;

namespace Client.Sounds;

/// <summary>Lends players for the sounds of the game. They belong to channels, which any name opens.</summary>
[ForScripts]
public sealed class SoundCacheMan : ScriptComponent
{
    /// <summary>In seconds.</summary>
    private const float ClipLifeWithoutUsers = 10f;

    private const int FramesBetweenSweeps = 60;

    /// <summary>More are never made in advance, whatever a script asks for: each is an object of the scene.</summary>
    private const int MostInAdvance = 1000;

    private readonly Dictionary<string, SoundClip> _clips = [];
    private readonly Dictionary<string, SoundType> _types = [];
    private readonly HashSet<(string Channel, string Path)> _unheard = []; // what a full channel refused: the log tells it once
    private Transform _unusedRoot = null!, _clipsRoot = null!;

    /// <summary>The one of the scene, made at its first use.</summary>
    public static SoundCacheMan Instance
        => Singleton<SoundCacheMan>.FindOr(static () => new GameObject("SoundMan").AddComponent<SoundCacheMan>());

    /// <summary>The channel of the interface.</summary>
    public string GUI = "ui";

    public string ENVIRONMENT = "environment";

    /// <summary>The channel of music.</summary>
    public string BACKGROUND = "background";

    /// <summary>The channel of story scenes.</summary>
    public string CG = "cg";

    public string Skill = "skill";

    /// <summary>How many players, and how many places for clips, are made in advance.</summary>
    public int max_cache_obj_count = 50;

    /// <summary>The places for clips.</summary>
    public GameObject? mCacheObjectRoot;

    /// <summary>Whether clips that nobody plays are let go after a while.</summary>
    public bool isCanClearCache = true;

    /// <summary>How many players wait at most.</summary>
    public int maxUnusedSoundCount { get; set => field = value > 0 ? value : field; } = 50;

    /// <summary>Lends a player for a sound; the caller starts it. It comes back by itself when the sound is over.</summary>
    /// <param name="path">The clip, which is loaded if need be.</param>
    /// <param name="channel">See <see cref="SetVolumeMaxCount"/>.</param>
    /// <param name="priority">From 0, the most important, to 255.</param>
    /// <returns>None when the channel is full of sounds that are at least as important, or when there is no such clip.</returns>
    public SoundOne? RequestSound(string path, string channel, int priority)
    {
        SoundType type = GetSoundType(channel);
        if (!type.MakeRoom(priority))
        {
            if (_unheard.Add((channel, path)))
                Log.Info($"{path} isn't heard: the channel {channel} plays {type.MaxCount} at once");
            return null;
        }
        SoundClip clip = ClipAt(path);
        SoundOne player = TakePlayer();
        player.mute = type.Mute;
        player.Source.Priority = priority;
        player.m_type = channel;
        player.Transform.SetParent(type.Transform);
        if (clip.Touch(player))
            return player;
        GiveBack(player);
        return null;
    }

    /// <summary>Ends a sound and puts its player back into the pool.</summary>
    public void GiveBack(SoundOne player)
    {
        if (player.IsLent)
        {
            player.Finish(isPlayedOut: false); // which comes back here
            return;
        }
        player.GameObject.Name = "sound";
        player.Transform.SetParent(_unusedRoot);
        player.GameObject.SetActive(false);
    }

    /// <summary>Has a clip loaded anew at its next use.</summary>
    public void RemoveSound(string path) => _clips.Remove(path);

    public bool GetMute(string channel) => GetSoundType(channel).Mute;

    public void SetMute(string channel, bool mute, bool applyToPlaying)
    {
        SoundType type = GetSoundType(channel);
        type.Mute = mute;
        if (applyToPlaying)
            type.MutePlayers(mute);
    }

    /// <summary>Chooses how many sounds a channel plays at once. A new channel plays one.</summary>
    public void SetVolumeMaxCount(string channel, int count) => GetSoundType(channel).MaxCount = count;

    public float GetVolume(string channel) => GetSoundType(channel).Volume;

    /// <summary>Sets the volume of the players that a channel has now, and of the sources that follow it.</summary>
    public void SetVolume(string channel, float volume) => GetSoundType(channel).Volume = volume;

    /// <summary>Lets a source be as loud as a channel.</summary>
    public void AddAudioSourceToSoundType(string channel, AudioSource? source)
    {
        if (source.Exists())
            GetSoundType(channel).AddDynAudioSource(source);
    }

    public void RemoveAudioSourceToSoundType(string channel, AudioSource? source)
    {
        if (source.Exists())
            GetSoundType(channel).RemoveDynAudioSource(source);
    }

    /// <summary>Has a channel forget the sources that are gone.</summary>
    public void UpdateAudioSourceInSoundType(string channel) => GetSoundType(channel).UpdateDynAudioSource();

    /// <summary>Makes players and places for clips, up to <see cref="max_cache_obj_count"/>.</summary>
    public void InitCacheSoundObj()
    {
        if (!mCacheObjectRoot.Exists())
            mCacheObjectRoot = new("SoundCacheObjectRoot");
        FillUp<SoundClip>(mCacheObjectRoot.Transform);
        FillUp<SoundOne>(_unusedRoot);
    }

    /// <summary>Forgets all clips. Sounds that play now go on.</summary>
    public void ClearCacheSound()
    {
        foreach (Transform clip in _clipsRoot.Children.ToArray())
            clip.GameObject.DestroyNow();
        _clips.Clear();
        InitCacheSoundObj();
    }

    public override void OnCreate()
    {
        _unusedRoot = Transform.AddChild("unused SoundOne");
        _clipsRoot = Transform.AddChild("clips");
    }

    public override void OnStart() => InitCacheSoundObj();

    public override void OnFrame()
    {
        if (Clock.FrameCount % FramesBetweenSweeps != 0)
            return;
        if (isCanClearCache)
            ReleaseOneClip();
        foreach (Transform player in _unusedRoot.Children[..Math.Max(0, _unusedRoot.ChildCount - maxUnusedSoundCount)].ToArray())
            player.GameObject.Destroy();
    }

    private SoundType GetSoundType(string channel)
        => _types.TryGetValue(channel, out SoundType? type) && type.Exists() ? type : _types[channel] = Transform.AddChild(channel).GameObject.AddComponent<SoundType>();

    private SoundClip ClipAt(string path)
    {
        if (_clips.TryGetValue(path, out SoundClip? known))
            return known;
        GameObject player = mCacheObjectRoot.Exists() && mCacheObjectRoot.Transform.ChildCount > 0 ? mCacheObjectRoot.Transform.GetChild(0).GameObject : new(path);
        player.Transform.SetParent(_clipsRoot);
        SoundClip clip = _clips[path] = player.GetOrAddComponent<SoundClip>();
        clip.InitWithPath(path);
        player.SetActive(false);
        return clip;
    }

    private SoundOne TakePlayer()
    {
        SoundOne player = _unusedRoot.ChildCount > 0
            ? _unusedRoot.GetChild(_unusedRoot.ChildCount - 1).GetComponent<SoundOne>()!
            : new GameObject("sound").AddComponent<SoundOne>();
        player.GameObject.Strip(player, player.Source);
        player.GameObject.SetActive(true);
        player.Source.Enabled = true;
        player.Renew();
        return player;
    }

    private void ReleaseOneClip()
    {
        foreach (Transform child in _clipsRoot.Children)
        {
            if (child.GetComponent<SoundClip>() is not { UserCount: 0 } clip || Clock.UnscaledTime - clip.LastRelease <= ClipLifeWithoutUsers)
                continue;
            if (_clips.GetValueOrDefault(clip.SoundName!) == clip)
                RemoveSound(clip.SoundName!);
            child.GameObject.Destroy();
            return;
        }
    }

    private void FillUp<T>(Transform root) where T : Component
    {
        for (int i = root.ChildCount; i < Math.Min(max_cache_obj_count, MostInAdvance); i++)
        {
            GameObject player = new("temp");
            player.AddComponent<T>();
            player.Transform.SetParent(root);
            player.SetActive(false);
        }
    }
}
