/*
 * Feeds recordings from a temporary file of raw float samples, a 20-second sine tone, through
 * SDL's disk audio driver. Create it before recording starts, and dispose it when done to end the
 * recording and let SDL choose its driver again.
 */
using System.Runtime.InteropServices;
using Engine.Audio;
using SDL;

namespace Client.Tests.Chat.Voice;

/// <summary>A microphone that hears a tone.</summary>
internal sealed class FileMicrophone : IDisposable
{
    public const int Frequency = 44100;

    private readonly string _file = Path.GetTempFileName();

    public FileMicrophone(float loudness)
    {
        float[] tone = [.. Enumerable.Range(0, 20 * Frequency).Select(i => loudness * MathF.Sin(i * 0.1f))];
        File.WriteAllBytes(_file, MemoryMarshal.AsBytes<float>(tone));
        // SDL picks its audio driver when the subsystem starts, so a running one must be shut down
        // before the hints count.
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "disk");
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_INPUT_FILE", _file);
    }

    /// <summary>Waits until a few thousand samples have been recorded.</summary>
    public static void Hear() => Eventually.True(static () => Microphone.ReadPosition() >= Frequency / 10);

    /// <summary>
    /// Recording and audio end first, since the driver reads from the file that is then deleted.
    /// </summary>
    public void Dispose()
    {
        Microphone.End();
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL3.SDL_ResetHint("SDL_AUDIO_DRIVER");
        File.Delete(_file);
    }
}
