using Engine.Device;
using SDL;

namespace Engine.Audio;

/// <summary>Records the player's voice into a clip, which can be read while it is being filled.</summary>
public static unsafe class Microphone
{
    /// <summary>Samples a second. No device has more; the rest would be made up, without end.</summary>
    public const int HighestFrequency = 192_000;

    /// <summary>Samples: ten minutes of the best quality.</summary>
    private const int LongestClip = 600 * 48_000;

    /// <summary>The names of the microphones.</summary>
    public static string[] Devices
        => AudioDevices.Find() ? Sdl.NamesOf(SDL3.SDL_GetAudioRecordingDevices(), SDL3.SDL_GetAudioDeviceName) : [];

    private static Recording Now => World.Current.System<Recording>();

    /// <summary>Starts a recording, unless somebody else records.</summary>
    /// <param name="device">A name from <see cref="Devices"/>; empty for the usual one.</param>
    /// <param name="isLooping">Whether it goes on from the clip's beginning once the clip is full.</param>
    /// <param name="seconds">The length of the clip; there is a longest one.</param>
    /// <param name="frequency">Samples a second.</param>
    /// <returns>The clip that is being filled; none without a free microphone.</returns>
    public static AudioClip? Start(string device, bool isLooping, int seconds, int frequency)
    {
        SDL_AudioSpec wanted = new() { format = SDL3.SDL_AUDIO_F32, channels = 1, freq = frequency };
        if (Now.IsOn || seconds <= 0 || frequency is <= 0 or > HighestFrequency || !AudioDevices.Find())
            return null;
        SDL_AudioStream* stream = SDL3.SDL_OpenAudioDeviceStream(Find(device), &wanted, null, 0);
        if (stream is null || !SDL3.SDL_ResumeAudioStreamDevice(stream))
        {
            Log.Info($"no microphone: {SDL3.SDL_GetError()}");
            SDL3.SDL_DestroyAudioStream(stream);
            return null;
        }
        AudioClip clip = new("microphone", (int)Math.Min((long)seconds * frequency, LongestClip), 1, frequency);
        Now.Begin(stream, clip, isLooping);
        return clip;
    }

    /// <summary>Takes in what has been recorded by now and says where in the clip the next sample goes.</summary>
    public static int ReadPosition() => Now.ReadPosition();

    /// <summary>Ends the recording; the clip keeps what it has.</summary>
    public static void End() => Now.End();

    private static SDL_AudioDeviceID Find(string name)
    {
        using SDLArray<SDL_AudioDeviceID>? devices = SDL3.SDL_GetAudioRecordingDevices();
        for (int i = 0; i < (devices?.Count ?? 0); i++)
        {
            if (name.Length > 0 && SDL3.SDL_GetAudioDeviceName(devices![i]) == name)
                return devices[i];
        }
        return SDL3.SDL_AUDIO_DEVICE_DEFAULT_RECORDING;
    }
}
