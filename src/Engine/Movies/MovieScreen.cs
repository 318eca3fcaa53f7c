using Engine.Assets;
using Engine.Audio;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Engine.Movies;

/// <summary>Shows a movie on the object's picture or mesh.</summary>
public abstract class MovieScreen : ScriptComponent
{
    private Task<MovieInfo?>? _opening;
    private Movie? _movie;
    private bool _isShown;

    /// <summary>The movie's picture; none until it is open.</summary>
    public Texture2D? Texture => _movie?.Texture;

    public bool IsLooping { get; set; }

    /// <summary>In seconds.</summary>
    public float Position
    {
        get => _movie?.Position ?? 0f;
        set
        {
            if (_movie is null)
                return;
            _movie.Seek(Math.Max(value, 0f));
            Hear(_movie);
        }
    }

    /// <summary>In seconds; 0 until it is open.</summary>
    public float Length => _movie?.Info.Length ?? 0f;

    private protected bool IsOpen => _movie is not null;

    private protected bool IsOpening => _opening is not null;

    private protected bool IsOver => _movie is { IsOver: true };

    private protected bool IsRunning { get; set; }

    /// <summary>Where the file of a movie lies that is named by a full path, or by one below the packaged files.</summary>
    [NotForScripts]
    public static string FullPath(string path) => Path.Combine(AppPaths.StreamingAssets, path);

    public override void OnFrame()
    {
        if (_opening is { IsCompleted: true } opening)
        {
            _opening = null;
            if (opening.Result is { } info)
            {
                _movie = new(info, info.ShownSize.Width, info.ShownSize.Height, keepsAspect: false);
                Hear(_movie);
            }
            else if (IsRunning)
            {
                IsRunning = false;
                OnEnded(); // whoever waits for the end goes on
            }
        }
        if (_movie is not { } movie)
            return;
        if (!IsRunning)
        {
            movie.Pause();
            return;
        }
        if (movie.Advance(Clock.UnscaledFrameTime) && !_isShown)
        {
            _isShown = true;
            Show(movie.Texture);
            OnOpened();
            return; // whoever heard it may have closed the movie, or opened another
        }
        if (!movie.IsOver)
            return;
        if (IsLooping)
            Position = 0f;
        else
            IsRunning = false;
        OnEnded();
    }

    public override void OnDisable() => CloseMovie();

    /// <summary>Looks into a file beside the game; it is open some frames later, unless it can't be played.</summary>
    private protected void OpenMovie(string path, bool isRunning)
    {
        ArgumentNullException.ThrowIfNull(path); // scripts pass what they have
        CloseMovie();
        IsRunning = isRunning;
        _opening = Task.Run(() => MovieInfo.Read(path));
    }

    private protected void CloseMovie()
    {
        _opening = null;
        _movie?.Dispose();
        _movie = null;
        IsRunning = _isShown = false;
    }

    /// <summary>Runs when the first picture is there.</summary>
    private protected virtual void OnOpened() { }

    /// <summary>Runs at each end of the movie, and when one that should play can't.</summary>
    private protected virtual void OnEnded() { }

    private void Show(Texture2D texture)
    {
        if (GetComponent<RawImage>() is { } image)
            image.Texture = texture;
        else
            GetComponent<Renderer>()?.Material?.MainTexture = texture;
    }

    private static void Hear(Movie movie)
    {
        if (movie.Sound is not null)
            World.Current.System<AudioSystem>().Add(movie.Sound);
    }
}
