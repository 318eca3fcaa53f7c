using Client.Res.Bundles;
using Engine.Audio;

namespace Client.Sounds;

/// <summary>Loads a clip once and lends it to players.</summary>
public sealed class SoundClip : Component
{
    /// <summary>In seconds. The same sound twice within this time is only louder.</summary>
    private const float ShortestGap = 0.05f;

    private const int MostPlayers = 10;

    private readonly List<SoundOne> _waiting = [];
    private AudioClip? _clip;
    private bool _isLoading = true;
    private float _lastRequest = -1f;

    /// <summary>The clip's path.</summary>
    public string? SoundName { get; private set; }

    public int UserCount { get; private set; }

    /// <summary>When the last player gave the clip back, in unscaled time.</summary>
    public float LastRelease { get; private set; }

    public void InitWithPath(string path)
    {
        SoundName = path;
        ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO: false, createImmediate: false, OnClipLoaded);
    }

    /// <summary>Gives the clip to a player, now or as soon as it is loaded.</summary>
    /// <returns>False when there is none, when too many have it, or when it has just been asked for.</returns>
    public bool Touch(SoundOne player)
    {
        player.Source.Clip = null;
        player.SetEndHandler(null);
        if (Clock.UnscaledTime - _lastRequest < ShortestGap || UserCount >= MostPlayers || !_isLoading && !_clip.Exists())
            return false;
        player.AwaitsClip = _isLoading;
        if (_isLoading)
            _waiting.Add(player);
        else
            player.Source.Clip = _clip;
        player.GameObject.Name = SoundName!;
        player.SetEndHandler(OnSoundEnd);
        UserCount++;
        Transform transform = player.Transform;
        (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        _lastRequest = Clock.UnscaledTime;
        return true;
    }

    private void OnClipLoaded(EngineObject? asset)
    {
        _isLoading = false;
        _clip = this.Exists() ? asset as AudioClip : null;
        while (_waiting is [var player, ..]) // scripts that hear of an end may stop others that wait
        {
            _waiting.RemoveAt(0);
            player.AwaitsClip = false;
            player.Source.Clip = _clip;
            if (player.m_playing)
                player.PlayDo();
        }
    }

    private void OnSoundEnd(SoundOne player, bool isDestroyed)
    {
        UserCount--;
        LastRelease = Clock.UnscaledTime;
        _waiting.Remove(player);
        player.SetEndHandler(null);
        if (isDestroyed)
            return;
        player.Source.Clip = null;
        SoundCacheMan.Instance.GiveBack(player);
    }
}
