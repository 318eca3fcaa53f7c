using System.Runtime.CompilerServices;
using SDL;

namespace Engine.Device;

/// <summary>Checks calls of the window library, which fail quietly.</summary>
internal static class Sdl
{
    public static void Check(bool succeeded, [CallerArgumentExpression(nameof(succeeded))] string call = "")
    {
        if (!succeeded)
            throw new InvalidOperationException($"{call}: {SDL3.SDL_GetError()}");
    }

    /// <summary>For what the game can do without: logs the failure and goes on.</summary>
    public static void Try(bool succeeded, [CallerArgumentExpression(nameof(succeeded))] string call = "")
    {
        if (!succeeded)
            Log.Warning($"{call}: {SDL3.SDL_GetError()}");
    }

    /// <summary>The names of some devices.</summary>
    /// <param name="devices">Is freed.</param>
    public static string[] NamesOf<T>(SDLArray<T>? devices, Func<T, string?> nameOf) where T : unmanaged
    {
        using (devices)
            return [.. Enumerable.Range(0, devices?.Count ?? 0).Select(i => nameOf(devices![i]) ?? "")];
    }
}
