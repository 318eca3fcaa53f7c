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
    /// <summary>Off: movies count as played at once. Automatic runs don't sit through them, which the program decides at its start.</summary>
    public static bool IsShown { get; set; } = true;

    public static bool IsPlaying => Now.Movie is not null;

    private static State Now => World.Current.System<State>();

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
        State now = Now;
        if (World.Current.Input.DropWaiting() || now.Movie is { IsOver: true })
            Stop();
        if (now.Movie is not { } movie)
            return;
        movie.Advance((float)Stopwatch.GetElapsedTime(now.LastFrame).TotalSeconds);
        now.LastFrame = Stopwatch.GetTimestamp();
        Graphics.Device.BeginFrame();
        Graphics.Copy(movie.Texture, null);
        Graphics.Device.EndFrame();
    }

    public static void Stop()
    {
        State now = Now;
        if (now.Movie is null)
            return;
        AudioOutput.Mixer = now.GameSound;
        now.Movie.Dispose();
        now.Movie = null;
        UserInput.Feed(InputEvent.FocusLost()); // what the game saw held may have been let go meanwhile
    }

    private static void Start(Movie movie, Color background)
    {
        MemoryMarshal.Cast<byte, Color32>(movie.Texture.Bytes).Fill(background);
        movie.Texture.MarkChanged(0, movie.Texture.Height);
        movie.Texture.Apply();
        State now = Now;
        now.Movie = movie;
        now.LastFrame = Stopwatch.GetTimestamp();
        now.GameSound = World.Current.System<AudioSystem>().Mixer; // silent until the movie has ended, also when nothing was heard before
        AudioOutput.Mixer = new Mixer { Voices = movie.Sound is null ? [] : [movie.Sound], Volume = AudioListener.Volume };
    }

    private sealed class State : WorldSystem
    {
        public Movie? Movie;
        public Mixer? GameSound;
        public long LastFrame;

        public override void ShutDown() => Stop();
    }
}
