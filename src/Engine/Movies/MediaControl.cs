namespace Engine.Movies;

/// <summary>The controls of an open video.</summary>
[ForScripts]
public sealed class MediaControl
{
    private readonly MediaPlayer _player;

    internal MediaControl(MediaPlayer player) => _player = player;

    public bool CanPlay => _player.Control is not null;

    public bool IsLooping { get => _player.IsLooping; set => _player.IsLooping = value; }

    /// <summary>In milliseconds.</summary>
    public float Duration => _player.Length * 1000f;

    public void Play() => _player.Play();

    public void Pause() => _player.Pause();

    /// <summary>Stops at the beginning; the video stays open.</summary>
    public void Stop()
    {
        _player.Pause();
        _player.Position = 0f;
    }
}
