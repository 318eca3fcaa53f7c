using Engine.Scene.Saving;
using Engine.UI.Events;

namespace Engine.Movies;

/// <summary>Plays video files with a control that is there once a file is open.</summary>
[ForScripts]
public sealed class MediaPlayer : MovieScreen
{
    /// <summary>Runs when the first picture of an opened video is there.</summary>
    public UIEvent Opened = new();

    /// <summary>Runs at each end of the video, and when it can't be played.</summary>
    public UIEvent Ended = new();

    public MediaPlayer() => Control = new(this);

    /// <summary>A full path, or one below the packaged files.</summary>
    [Saved]
    public string VideoPath { get; set; } = "";

    /// <summary>None until a file is open.</summary>
    public MediaControl? Control => IsOpen ? field : null;

    /// <summary>Whether it plays, or will as soon as the file is open.</summary>
    public bool IsPlaying => IsRunning;

    /// <summary>Opens <see cref="VideoPath"/> without playing it.</summary>
    public void Prepare() => Open(VideoPath, plays: false);

    public void Open(string path, bool plays)
    {
        VideoPath = path;
        OpenMovie(path, plays);
    }

    /// <summary>Plays on, after the end from the beginning, or opens the video first.</summary>
    public void Play()
    {
        if (!IsOpen)
        {
            Open(VideoPath, plays: true);
            return;
        }
        if (IsOver)
            Position = 0f;
        IsRunning = true;
    }

    public void Pause() => IsRunning = false;

    public void Stop() => CloseMovie();

    private protected override void OnOpened() => Opened.Invoke();

    private protected override void OnEnded() => Ended.Invoke();
}
