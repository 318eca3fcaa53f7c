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
    /// <param name="drawn">Runs after the last frame has been drawn, before it is shown.</param>
    public void Run(int frames, Action? drawn)
    {
        for (int left = frames; ; left--)
        {
            window?.PumpEvents();
            PauseWhileAway();
            float seconds = MeasureFrame();
            if (!FullScreenMovie.IsPlaying)
                world.Advance(seconds);
            window?.Present(); // the last picture: other cores may have painted it while the world moved on
            if (FullScreenMovie.IsPlaying)
                FullScreenMovie.RunFrame();
            else
                world.Draw();
            bool isLast = left == 1 || world.WantsToQuit || window is { IsClosing: true };
            if (isLast)
                drawn?.Invoke();
            if (isLast)
            {
                window?.Present();
                return;
            }
            Graphics.Device.Flush();
            KeepPace();
        }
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

    /// <summary>Sleeps out the frame when it was quicker than anybody can see, so that the game never takes a whole core for nothing.</summary>
    /// <remarks>Mostly the display holds up <see cref="GameWindow.Present"/>; hidden windows and virtual screens don't.</remarks>
    private void KeepPace()
    {
        const float Margin = 1.05f; // sleeping must never make the game miss a picture
        const float Unseen = 10f; // enough to stay connected
        float rate = window is null ? 60f : window.IsMinimised ? Unseen : window.RefreshRate * Margin;
        if (Screen.TargetFrameRate > 0)
            rate = Math.Min(rate, Screen.TargetFrameRate);
        TimeSpan rest = TimeSpan.FromSeconds(1.0 / rate) - Stopwatch.GetElapsedTime(_lastFrame);
        if (rest > TimeSpan.Zero)
            Thread.Sleep(rest);
    }
}
