using Client.Lua;
using Engine.Audio;

namespace Client.Sounds;

/// <summary>Plays one sound with fades, and tells a script when that is over. <see cref="SoundCacheMan"/> lends them.</summary>
/// <remarks>
/// Its volume is the one that it was given; nobody multiplies in that of its channel. All times are unscaled: sounds don't slow down
/// with the game.
/// </remarks>
[ForScripts]
public sealed class SoundOne : ScriptComponent
{
    /// <summary>Seconds after a clip's end until the sound counts as over.</summary>
    private const float Aftermath = 0.2f;

    /// <summary>In seconds; avoids endless speeds.</summary>
    private const float ShortestFade = 0.001f;

    /// <summary>The sound comes back quietly when the player returns to the game.</summary>
    private const float VolumeAfterPause = 0.1f;

    private SoundEndHandler? _endHandler;
    private LuaFunctionRef? _callback;
    private float _fadeInTime = 1f, _fadeOutTime, _fadeSpeed = 1f, _targetVolume = 1f;
    private float _left = float.MaxValue; // seconds of the clip, and of the moment after it
    private float _silentAt = float.MaxValue; // once it fades away
    private bool _hasBegun; // a lent player may wait for its start

    /// <summary>Whether it was started and has neither been stopped nor come to its end. Its clip may still be loading.</summary>
    public bool m_playing;

    /// <summary>Its channel.</summary>
    public string? m_type;

    public bool IsPlaying { get => m_playing; set => m_playing = value; }

    /// <summary>Seconds until a sound that has begun is over, at its usual pitch.</summary>
    public float Duration { get; private set; }

    public float pitch { get => Source.IfExists()?.Pitch ?? 0f; set => Source.IfExists()?.Pitch = value; }

    /// <summary>The volume that the sound is to have; it glides there, unless it fades away already.</summary>
    public float volume
    {
        get;
        set
        {
            float change = MathF.Abs(value - field);
            field = value;
            if (IsFadingAway)
                return;
            if (change != 0f)
                _fadeSpeed = change / MathF.Max(_fadeInTime, ShortestFade);
            _targetVolume = value;
        }
    } = 1f;

    /// <summary>The volume that it has at this moment.</summary>
    public float currentVolume
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    } = 1f;

    public bool mute
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    }

    /// <summary>Up to this distance a sound in the world has its full volume; counts from the next start.</summary>
    public float minDistance { get; set; }

    /// <summary>From this distance on it isn't heard; counts from the next start.</summary>
    public float maxDistance { get; set; }

    internal AudioSource Source { get; private set; } = null!;

    /// <summary>Whether somebody has asked for it and it hasn't ended.</summary>
    internal bool IsLent => _endHandler is not null;

    /// <summary>Whether its clip is still loading.</summary>
    internal bool AwaitsClip { get; set; }

    private bool IsFadingAway => _silentAt < float.MaxValue;

    public float GetPitch() => pitch;

    public void SetPitch(float value) => pitch = value;

    /// <summary>Starts the sound, or waits for its clip.</summary>
    /// <param name="fadeIn">Seconds until it has its volume.</param>
    /// <param name="fadeOut">Seconds, the last ones of the clip.</param>
    /// <param name="loop">Whether it goes on until it is stopped.</param>
    /// <param name="spatialBlend">0: the same everywhere; 1: from where its object is.</param>
    /// <param name="callback">Called at the end: true when the sound has played out, false when something ended it earlier.</param>
    public void Play(float fadeIn, float fadeOut, bool loop, float spatialBlend, LuaFunctionRef? callback = null)
    {
        if (loop && callback is not null)
        {
            Log.Error("Loop sound should not be set over callback!");
            callback.Release();
            callback = null;
        }
        this.Hold(ref _callback, callback);
        m_playing = _hasBegun = true;
        _silentAt = float.MaxValue;
        (Source.Loop, Source.MinDistance, Source.MaxDistance, Source.SpatialBlend) = (loop, minDistance, maxDistance, spatialBlend);
        (_fadeInTime, _fadeOutTime) = (fadeIn, MathF.Max(fadeOut, 0f));
        _targetVolume = volume;
        _fadeSpeed = fadeIn > 0f ? volume / fadeIn : 0f;
        currentVolume = fadeIn > 0f ? 0f : volume;
        PlayDo();
    }

    /// <param name="fadeTime">Seconds in which it fades; 0: it ends at once.</param>
    public void Stop(float fadeTime)
    {
        if (!m_playing)
            return;
        m_playing = false;
        if (fadeTime <= 0f)
        {
            Finish(isPlayedOut: false);
            return;
        }
        _targetVolume = 0f;
        _fadeSpeed = currentVolume / fadeTime;
        _silentAt = Clock.UnscaledTime + fadeTime;
    }

    /// <summary>Starts the clip, if there is one by now. A sound whose clip can't be had is over.</summary>
    [NotForScripts]
    public void PlayDo()
    {
        _left = float.MaxValue;
        if (!Source.Clip.Exists())
        {
            if (IsLent && !AwaitsClip)
                Finish(isPlayedOut: false);
            return;
        }
        Source.Play();
        Duration = Source.Clip.Length + Aftermath;
        if (!Source.Loop)
            _left = Duration;
    }

    /// <summary>Forgets what the last owner has set, all but the volume.</summary>
    internal void Renew()
    {
        m_playing = _hasBegun = false; // he may have started it once more after its end
        (pitch, minDistance, maxDistance) = (1f, 1f, 40f);
    }

    internal void Finish(bool isPlayedOut)
    {
        bool wasLent = IsLent;
        m_playing = _hasBegun = false;
        (_left, _silentAt) = (float.MaxValue, float.MaxValue);
        Source.Stop();
        _endHandler?.Invoke(this, isDestroyed: false);
        this.CallHeldOnce(ref _callback, isPlayedOut);
        if (wasLent && !IsLent && this.Exists()) // the script that heard of the end may have asked for it again
            GameObject.Strip(this, Source);
    }

    [NotForScripts]
    public void SetEndHandler(SoundEndHandler? handler) => _endHandler = handler;

    public override void OnCreate()
    {
        Source = GameObject.AddComponent<AudioSource>();
        Source.PlayOnEnable = false;
        Renew();
    }

    public override void OnFrame()
    {
        _left -= Clock.UnscaledFrameTime * pitch;
        if (m_playing && !(_left > _fadeOutTime * pitch))
        {
            if (_fadeOutTime > 0f)
                Stop(_fadeOutTime);
            else
                Finish(isPlayedOut: true);
            return;
        }
        if (Clock.UnscaledTime >= _silentAt) // whoever changed the volume in the meantime doesn't keep it from ending
            _targetVolume = currentVolume = 0f;
        else if (_fadeSpeed > 0f && currentVolume != _targetVolume)
            currentVolume = Scalar.MoveTowards(currentVolume, _targetVolume, _fadeSpeed * Clock.UnscaledFrameTime);
        if (_hasBegun && !m_playing && _targetVolume == 0f && currentVolume == 0f)
            Finish(isPlayedOut: false);
    }

    public override void OnPause(bool isPaused)
    {
        if (isPaused || !m_playing)
            return;
        currentVolume = MathF.Min(VolumeAfterPause, _targetVolume);
        if (_fadeSpeed <= 0f)
            _fadeSpeed = _targetVolume;
    }

    /// <remarks>Also while it fades away or hasn't begun: its clip counts those who have it.</remarks>
    public override void OnDestroy()
    {
        m_playing = false;
        _endHandler?.Invoke(this, isDestroyed: true);
    }

    private void ApplyVolume() => Source.Volume = mute ? 0f : currentVolume;
}
