using System.Diagnostics;
using Engine.Device;
using Engine.Movies;
using Engine.Rendering;

namespace Desktop;

/// <summary>Steps the world with real time until the player, the game or the command line ends it.</summary>
internal sealed class GameLoop(World world, GameWindow? window)
{
    /// <summary>Seconds that a frame counts at most.</summary>
    /// <remarks>After a hiccup, such as a moved window, the game goes on from where it was instead of leaping ahead.</remarks>
    private const float LongestFrame = 1f / 3f;

    private long _lastFrame = Stopwatch.GetTimestamp();
    private bool _isPaused;

    /// <param name="frames">How many frames to run; 0 has no limit.</param>
    /// <param name="shot">The file for a picture of the last frame; none: no picture.</param>
    public void Run(int frames, string? shot)
    {
        for (int left = frames; ; left--)
        {
            window?.PumpEvents();
            PauseWhileAway();
            float seconds = MeasureFrame();
            bool isMovie = FullScreenMovie.IsPlaying;
            if (!isMovie)
                world.Advance(seconds);
            ShowPicture();
            bool isLast = left == 1 || world.WantsToQuit || window is { IsClosing: true };
            if (isLast && shot is not null)
            {
                Quality.Set(isHigh: true); // also where that would be too slow to play
                Graphics.CompilesAside = false; // nothing may be missing
            }
            if (isMovie)
                FullScreenMovie.RunFrame();
            else
                world.Draw();
            window?.HasPicture = true;
            if (isLast)
            {
                if (shot is not null)
                    ScreenShot.Save(shot);
                ShowPicture();
                return;
            }
            EndFrame();
        }
    }

    private void ShowPicture()
    {
        if (window is not { HasPicture: true })
            return;
        window.Present();
        Graphics.Device.WaitForPainting(); // displays do so anyway; on virtual screens pictures would pile up, and each keeps megabytes
    }

    private void PauseWhileAway()
    {
        if (window is null || window.IsLeft == _isPaused)
            return;
        _isPaused = window.IsLeft;
        world.Pause(_isPaused);
    }

    private float MeasureFrame()
    {
        long now = Stopwatch.GetTimestamp();
        float seconds = (float)Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;
        return Math.Min(seconds, LongestFrame);
    }

    /// <summary>Shows a quick frame's picture and sleeps out the rest of its time, so that the game never takes a whole core for nothing.</summary>
    /// <remarks>
    /// Mostly the display holds up <see cref="GameWindow.Present"/>; hidden windows and virtual screens don't. A slow frame's
    /// picture is shown later: it is still being painted, on other cores, while the world moves on.
    /// </remarks>
    private void EndFrame()
    {
        const float Margin = 1.05f; // sleeping must never make the game miss a picture
        const float Unseen = 10f; // enough to stay connected
        float rate = window is null ? 60f : window.IsMinimised ? Unseen : window.RefreshRate * Margin;
        if (Screen.TargetFrameRate > 0)
            rate = Math.Min(rate, Screen.TargetFrameRate);
        TimeSpan frame = TimeSpan.FromSeconds(1.0 / rate);
        if (Stopwatch.GetElapsedTime(_lastFrame) < frame / 2)
            ShowPicture();
        else
            Graphics.Device.Flush();
        TimeSpan rest = frame - Stopwatch.GetElapsedTime(_lastFrame);
        if (rest > TimeSpan.Zero)
            Thread.Sleep(rest);
    }
}
