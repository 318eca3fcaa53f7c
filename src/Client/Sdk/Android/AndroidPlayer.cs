using Engine.Device;

namespace Client.Sdk.Android;

/// <summary>The game's way to the Android application around it, which answers with <see cref="Messages.Post"/>.</summary>
/// <remarks>This program never runs on a real phone. When it is told to behave as on one, a simulated application stands around it.</remarks>
public static class AndroidPlayer
{
    private static readonly PerWorld<IAndroidApp?> Around = new();

    public static bool IsPresent => DeviceInfo.Platform == PlatformKind.Android;

    /// <exception cref="JavaException">The game doesn't run on Android.</exception>
    public static IJavaObject CurrentActivity => App.Activity;

    /// <exception cref="JavaException">The game doesn't run on Android.</exception>
    public static IAndroidApp App
        => IsPresent ? Around.Value ??= new SimulatedApp() : throw new JavaException("there is no Android application around the game");

    /// <summary>Takes another application, for tests.</summary>
    internal static void Use(IAndroidApp app) => Around.Value = app;
}
