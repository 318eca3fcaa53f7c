using Client.Core;
using Client.Lua;
using Engine.Movies;
using Engine.Rendering.Views;

namespace Client.Drama.Movies;

/// <summary>Shows a movie of the scene in front of everything, and tells the scripts of its end.</summary>
public sealed class MobileMoviePlayEnd : ScriptComponent
{
    /// <summary>1: the player is a <see cref="MoviePlayer"/>. Otherwise a <see cref="MediaPlayer"/>, whose end the scene binds to <see cref="SetMp4PlayEnd"/>.</summary>
    public int m_version = 1;

    /// <summary>When unset, that of this object.</summary>
    public MoviePlayer? m_movie;

    /// <summary>Holds what shows the movie.</summary>
    public GameObject? m_movieParent;

    public Camera? m_camera;

    /// <summary>Whether the media player starts over at the end.</summary>
    public bool m_loopValue;

    private MoviePlayer? _heard; // whose end this hears of
    private bool _isEndReported;
    private bool _isLoopPending;

    public override void OnStart()
    {
        m_movieParent.IfExists()?.Layer = GameLayers.UICg;
        m_camera.IfExists()?.CullingMask = Layers.MaskOf(GameLayers.UICg);
        if (m_version != 1)
        {
            _isLoopPending = true;
            return;
        }
        m_movie = m_movie.IfExists() ?? GetComponent<MoviePlayer>();
        if (m_movie is null)
            return;
        _heard = m_movie;
        _heard.Ended += PlayMovieEnd;
    }

    /// <remarks>The control is there once the video is open.</remarks>
    public override void OnFrame()
    {
        if (!_isLoopPending || GetComponent<MediaPlayer>()?.Control is not { } control)
            return;
        control.IsLooping = m_loopValue;
        _isLoopPending = false;
    }

    public override void OnDestroy() => _heard?.Ended -= PlayMovieEnd; // the movie may play on without this

    public void PlayMovieEnd(MoviePlayer movie) => PlayEnd();

    /// <summary>Tells the scripts of the first end.</summary>
    public void SetMp4PlayEnd()
    {
        if (_isEndReported)
            return;
        _isEndReported = true;
        PlayEnd();
    }

    public void PlayEnd() => ScriptFunction.Call("OnCGPlayEnd");
}
