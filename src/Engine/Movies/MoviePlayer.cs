using Engine.Scene.Saving;

namespace Engine.Movies;

/// <summary>Plays a movie file as a moving texture.</summary>
[ForScripts]
public sealed class MoviePlayer : MovieScreen
{
    /// <summary>Raised at each end of the movie, and when it can't be played.</summary>
    public event Action<MoviePlayer>? Ended;

    /// <summary>A full path, or one below the packaged files.</summary>
    [Saved]
    public string Path { get; set; } = "";

    /// <summary>Off: plays as soon as the scene starts.</summary>
    [Saved]
    public bool WaitsForPlay { get; set; }

    /// <summary>Called when the first picture of a newly opened movie is there.</summary>
    public Action? Opened { get; set; }

    public bool IsPaused { get => (IsOpen || IsOpening) && !IsRunning && !IsOver; set => IsRunning = !value; }

    public override void OnStart()
    {
        if (!WaitsForPlay)
            Play();
    }

    /// <summary>Opens the file and plays it from its beginning.</summary>
    public void Play() => OpenMovie(Path, isRunning: true);

    public void Stop() => CloseMovie();

    private protected override void OnOpened() => Opened?.Invoke();

    private protected override void OnEnded() => Ended?.Invoke(this);
}
