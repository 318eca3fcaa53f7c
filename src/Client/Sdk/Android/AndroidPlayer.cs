using Engine.Device;

namespace Client.Sdk.Android;

/// <summary>The game's way to the Android application around it, which answers with <see cref="Messages.Post"/>.</summary>
/// <remarks>This program never runs on a real phone. When it is told to behave as on one, a simulated application stands around it.</remarks>
public static class AndroidPlayer
{
    private static IAndroidApp? _app;

    public static bool IsPresent => DeviceInfo.Platform == PlatformKind.Android;

    /// <exception cref="JavaException">The game doesn't run on Android.</exception>
    public static IJavaObject CurrentActivity => App.Activity;

    /// <exception cref="JavaException">The game doesn't run on Android.</exception>
    public static IAndroidApp App
        => IsPresent ? _app ??= new SimulatedApp() : throw new JavaException("there is no Android application around the game");

    /// <summary>For tests; none for the usual one.</summary>
    internal static void Use(IAndroidApp? app) => _app = app;
}
