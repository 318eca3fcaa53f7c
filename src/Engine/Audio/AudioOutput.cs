using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Device;
using SDL;

namespace Engine.Audio;

/// <summary>The sound device. Where there is none, the game is silent and goes on.</summary>
public static unsafe class AudioOutput
{
    private static readonly float[] Block = new float[4096]; // the device thread's own
    private static volatile Mixer? _mixer;
    private static SDL_AudioStream* _stream;

    public static bool IsOpen => _stream is not null;

    /// <summary>What the device plays.</summary>
    internal static Mixer? Mixer { get => _mixer; set => _mixer = value; }

    /// <returns>Whether there is a device.</returns>
    public static bool Open()
    {
        if (IsOpen)
            return true;
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8); // 43 ms: with the usual half of it, sound crackles on a busy machine
        SDL_AudioSpec wanted = new() { format = SDL3.SDL_AUDIO_F32, channels = 2, freq = Audio.Mixer.Frequency };
        if (AudioDevices.Find())
            _stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Fill, 0);
        if (!IsOpen)
        {
            Log.Info($"no sound: {SDL3.SDL_GetError()}");
            return false;
        }
        Sdl.Try(SDL3.SDL_ResumeAudioStreamDevice(_stream));
        return true;
    }

    public static void Close()
    {
        if (!IsOpen)
            return;
        SDL3.SDL_DestroyAudioStream(_stream);
        _stream = null;
    }

    /// <summary>Runs on the device's thread whenever it needs more.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint context, SDL_AudioStream* stream, int needed, int total)
    {
        try
        {
            for (int left = needed / sizeof(float); left > 0; left -= Block.Length)
            {
                Span<float> block = Block.AsSpan(0, Math.Min(left + (left & 1), Block.Length));
                if (_mixer is { } mixer)
                    mixer.Mix(block);
                else
                    block.Clear();
                fixed (float* samples = block)
                    SDL3.SDL_PutAudioStreamData(stream, (nint)samples, block.Length * sizeof(float));
            }
        }
        catch (Exception error) // none may pass through the native code that called
        {
            Log.Exception(error);
        }
    }
}
