using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Audio;
using Engine.Device;
using Engine.Input;
using Engine.Rendering;

namespace Engine.Movies;

/// <summary>A movie that takes the whole screen. The game stands still behind it; any key, click or touch ends it.</summary>
public static class FullScreenMovie
{
    private static Movie? _movie;
    private static Mixer? _gameSound;
    private static long _lastFrame;

    /// <summary>Off: movies count as played at once. Automatic runs don't sit through them.</summary>
    public static bool IsShown { get; set; } = true;

    public static bool IsPlaying => _movie is not null;

    /// <summary>Starts a movie and returns at once; the game's next frame comes after its end.</summary>
    /// <param name="path">A full path, or one below the packaged files.</param>
    /// <param name="background">Fills the screen until the first picture.</param>
    /// <param name="keepsAspect">Fills the screen by cutting off what doesn't fit; otherwise by stretching.</param>
    /// <returns>Whether it can be played.</returns>
    public static bool Play(string path, Color background, bool keepsAspect)
    {
        Stop();
        if (MovieInfo.Read(path) is not { } info)
            return false;
        if (IsShown && GameWindow.Current is not null)
            Start(new Movie(info, Screen.Width, Screen.Height, keepsAspect), background);
        return true;
    }

    /// <summary>Draws the movie; the program calls this in place of the game's frame.</summary>
    public static void RunFrame()
    {
        if (UserInput.DropWaiting() || _movie is { IsOver: true })
            Stop();
        if (_movie is null)
            return;
        _movie.Advance((float)Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds);
        _lastFrame = Stopwatch.GetTimestamp();
        Graphics.Device.BeginFrame();
        Graphics.Copy(_movie.Texture, null);
        Graphics.Device.EndFrame();
    }

    public static void Stop()
    {
        if (_movie is null)
            return;
        AudioOutput.Mixer = _gameSound;
        _movie.Dispose();
        _movie = null;
        UserInput.Feed(InputEvent.FocusLost()); // what the game saw held may have been let go meanwhile
    }

    private static void Start(Movie movie, Color background)
    {
        MemoryMarshal.Cast<byte, Color32>(movie.Texture.Bytes).Fill(background);
        movie.Texture.MarkChanged(0, movie.Texture.Height);
        movie.Texture.Apply();
        _movie = movie;
        _lastFrame = Stopwatch.GetTimestamp();
        _gameSound = AudioOutput.Mixer; // silent until the movie has ended
        AudioOutput.Mixer = new Mixer { Voices = movie.Sound is null ? [] : [movie.Sound], Volume = AudioListener.Volume };
    }
}
