using SDL;

namespace Engine.Audio;

/// <summary>The system's loudspeakers and microphones.</summary>
internal static class AudioDevices
{
    /// <summary>Makes them known to the program; false when there is no sound at all.</summary>
    /// <remarks>The library counts how often it was started in a byte: at its overflow it would start anew and take away what is open.</remarks>
    public static bool Find()
    {
        if (SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0)
            return true;
        QuietAlsa.Apply();
        return SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
