using Engine.Rendering;

namespace Engine.Device;

/// <summary>The game's picture: the window's inner area, in pixels.</summary>
[ForScripts]
public static class Screen
{
    /// <summary>For <see cref="SleepTimeout"/>: the screen never goes dark by itself.</summary>
    public const int NeverSleep = -1;

    /// <summary>For <see cref="SleepTimeout"/>: as the player's system is set.</summary>
    public const int SystemSleep = -2;

    public static int Width => Graphics.Device.Width;

    public static int Height => Graphics.Device.Height;

    /// <summary>The width of the whole display that the window stands on.</summary>
    public static int DisplayWidth => GameWindow.Current?.DisplaySize.Width ?? Width;

    public static bool IsFullScreen
    {
        get => GameWindow.Current is { IsFullScreen: true };
        set => GameWindow.Current?.IsFullScreen = value;
    }

    public static ScreenOrientation Orientation => Width >= Height ? ScreenOrientation.LandscapeLeft : ScreenOrientation.Portrait;

    /// <summary>The most frames a second; 0 for as many as the display shows.</summary>
    public static int TargetFrameRate { get => Now.TargetFrameRate; set => Now.TargetFrameRate = Math.Max(value, 0); }

    /// <summary>Seconds without input until the screen may go dark, or one of the two constants.</summary>
    /// <remarks>Desktop systems know only on and off, so a number of seconds leaves it to the system.</remarks>
    public static int SleepTimeout
    {
        get => Now.SleepTimeout;
        set
        {
            Now.SleepTimeout = value;
            GameWindow.Current?.KeepAwake(value == NeverSleep);
        }
    }

    private static Wishes Now => World.Current.System<Wishes>();

    /// <summary>Gives the window another size.</summary>
    public static void SetResolution(int width, int height, bool isFullScreen)
    {
        if (GameWindow.Current is { } window)
        {
            window.IsFullScreen = isFullScreen;
            window.Resize(width, height);
        }
        else
            Graphics.Device.Resize(width, height);
    }

    /// <summary>What the running world wants of the screen.</summary>
    private sealed class Wishes : WorldSystem
    {
        public int TargetFrameRate, SleepTimeout = SystemSleep;

        public override void ShutDown() => GameWindow.Current?.KeepAwake(false);
    }
}
