using Client.Lua;
using Engine.Movies;

namespace Client.Drama.Movies;

/// <summary>Lets scripts play a movie file on this object's player, and tells them of its first picture and of its end.</summary>
/// <remarks>
/// Each function is called once and then forgotten. The events of a <see cref="MediaPlayer"/> are bound in the scene, to
/// <see cref="recodeFunc"/> and <see cref="overFunc"/>.
/// </remarks>
[ForScripts]
public sealed class PlayMovieMgr : ScriptComponent
{
    /// <summary>For the scripts alone.</summary>
    public int m_version = 2;

    private MoviePlayer? _movieTexture;
    private MediaPlayer? _mediaPlayer;
    private string _moviePath = "";
    private LuaFunctionRef? _finishCall;
    private LuaFunctionRef? _openCall;

    // Whether the media player may still tell of them.
    private bool _openPending = true;
    private bool _finishPending = true;

    /// <summary>Called at the end of the movie. Setting none changes nothing.</summary>
    public LuaFunctionRef? m_fanishCall { get => _finishCall; set => this.Hold(ref _finishCall, value ?? _finishCall); }

    /// <summary>Called when the first picture is there. Setting none changes nothing.</summary>
    public LuaFunctionRef? m_recodeCall { get => _openCall; set => this.Hold(ref _openCall, value ?? _openCall); }

    public void RegisterCall(LuaFunctionRef? finished = null, LuaFunctionRef? opened = null)
    {
        this.Hold(ref _finishCall, finished);
        this.Hold(ref _openCall, opened);
    }

    /// <summary>Prepares a file.</summary>
    /// <param name="path">A full path, or one below the packaged files.</param>
    public void Init(string path)
    {
        if (string.IsNullOrEmpty(path) || !File.Exists(MovieScreen.FullPath(path)))
        {
            Log.Warning("播放视频的路径是无效的！！！ path：" + path);
            return;
        }
        _moviePath = path;
        if (!_movieTexture.Exists() && GetComponent<MoviePlayer>() is { } movie)
        {
            _movieTexture = movie;
            movie.Ended += _ => this.CallHeldOnce(ref _finishCall);
            (movie.WaitsForPlay, movie.Path) = (true, path);
        }
        _mediaPlayer = GetComponent<MediaPlayer>();
        if (_mediaPlayer is null)
            return;
        _mediaPlayer.VideoPath = path;
        _mediaPlayer.Prepare();
    }

    public void Play()
    {
        if (_movieTexture.Exists())
        {
            _movieTexture.Opened = () => this.CallHeldOnce(ref _openCall);
            _movieTexture.Play();
        }
        if (_mediaPlayer.Exists())
        {
            _openPending = _finishPending = true;
            _mediaPlayer.Open(_moviePath, plays: true);
        }
    }

    public void Pause() => SetPaused(true);

    public void RecoverPlay() => SetPaused(false);

    public bool GetPauseState() => _movieTexture.Exists() && _movieTexture.IsPaused;

    public void Stop()
    {
        _movieTexture.IfExists()?.Stop();
        if (_mediaPlayer.Exists() && _mediaPlayer.IsPlaying)
            _mediaPlayer.Stop();
    }

    /// <summary>For the media player's first picture.</summary>
    public void recodeFunc() => Tell(ref _openPending, ref _openCall);

    /// <summary>For the media player's end.</summary>
    public void overFunc() => Tell(ref _finishPending, ref _finishCall);

    private void SetPaused(bool on)
    {
        if (_movieTexture.Exists() && _movieTexture.IsPaused != on)
            _movieTexture.IsPaused = on;
    }

    private void Tell(ref bool isPending, ref LuaFunctionRef? call)
    {
        if (!isPending || call is null)
            return;
        isPending = false;
        this.CallHeldOnce(ref call);
    }
}
