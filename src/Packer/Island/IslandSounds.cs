using Packer.Painting;
using Packer.Sounds;

namespace Packer.Island;

/// <summary>What one hears on the island.</summary>
internal static class IslandSounds
{
    /// <summary>Five tones, as the strings of the song are tuned, in Hertz.</summary>
    private static readonly float[] Scale = [146.83f, 164.81f, 196f, 220f, 246.94f];

    /// <summary>The song: a step of the scale for each half beat, or a rest (-1).</summary>
    private static readonly int[] Song =
    [
        5, -1, 7, 8, -1, 7, 5, -1, 3, -1, 5, -1, -1, -1, 2, 3,
        5, -1, 8, 9, -1, 8, 7, -1, 5, -1, 7, -1, -1, -1, -1, -1,
        8, -1, 10, 9, -1, 8, 7, -1, 8, -1, 5, -1, -1, 3, 5, -1,
        2, -1, 3, 5, -1, 3, 2, -1, 0, -1, -1, -1, 2, -1, -1, -1,
    ];

    public static void AddTo(MadeFolder folder)
    {
        folder.Add("sound/isle/song.wav", MakeSong().ToWav());
        folder.Add("sound/isle/shore.wav", MakeShore().ToWav());
        for (int i = 0; i < 3; i++)
        {
            int seed = i + 5;
            folder.Add($"sound/isle/step{i}.wav", new Recording(0.2f)
                .Add(0f, 2.4f, Instruments.Rush(0.18f, _ => 0.32f, time => MathF.Exp(-time * 34f) * MathF.Min(1f, time * 300f), seed)).ToWav());
        }
        folder.Add("sound/isle/windchimes.wav", MakeWindchimes().ToWav());
        folder.Add("sound/isle/clack.wav", new Recording(0.4f) // wood on wood
            .Add(0f, 2.6f, Instruments.String(Scale[1] * 2f, 0.26f, 0.9f)).Add(0f, 2.2f, Instruments.String(Scale[4] * 3f, 0.22f, 0.9f, 3))
            .Add(0f, 2f, Instruments.Rush(0.08f, _ => 0.4f, time => MathF.Exp(-time * 70f), 21)).ToWav());
        folder.Add("sound/isle/swing.wav", new Recording(0.5f) // a blade through the air, fastest when it would hit
            .Add(0f, 1.6f, Instruments.Rush(0.46f, time => 0.08f + 0.34f * Swell(time, 0.29f, 0.09f), time => Swell(time, 0.29f, 0.09f), 31)).ToWav());
        folder.Add("sound/isle/burst.wav", new Recording(1.2f) // fire that falls
            .Add(0f, 3f, Instruments.Rush(1.2f, time => 0.04f + 0.3f * MathF.Exp(-time * 14f), time => MathF.Min(1f, time * 300f) * MathF.Exp(-time * 5f), 41)).ToWav());
        folder.Add("sound/isle/rain.wav", Endless(4f, 0.5f, _ => 0.6f, 61).ToWav());
        byte[] click = new Recording(0.25f).Add(0f, 1.5f, Instruments.String(Scale[2] * 4f, 0.24f, 0.6f)).ToWav();
        folder.Add("sound/isle/click.wav", click);
        folder.Add("builtin/sound_dianji.wav", click); // for buttons that are pressed before the scripts run
        folder.Add("sound/isle/shell.wav", new Recording(0.5f).Add(0f, 0.4f, Instruments.Bell(Scale[0] * 16f, 0.5f)).ToWav());
        folder.Add("sound/isle/chime.wav", new Recording(2.4f)
            .Add(0f, 0.3f, Instruments.Bell(Scale[0] * 8f, 2f)).Add(0.09f, 0.26f, Instruments.Bell(Scale[2] * 8f, 2f))
            .Add(0.2f, 0.22f, Instruments.Bell(Scale[4] * 8f, 2f)).ToWav());
        folder.Add("sound/isle/thunder.wav", new Recording(4f)
            .Add(0f, 3.5f, Instruments.Rush(4f, time => 0.012f + 0.09f * MathF.Exp(-time * 6f), time => MathF.Min(1f, time * 40f) * MathF.Exp(-time * 1.3f), 55))
            .Add(0.5f, 2.8f, Instruments.Rush(3.4f, _ => 0.014f, time => MathF.Min(1f, time * 6f) * MathF.Exp(-time * 1.5f), 56)).ToWav());
        folder.Add("sound/isle/message.wav", new Recording(0.9f).Add(0f, 0.4f, Instruments.Bell(Scale[3] * 8f, 0.9f)).ToWav());
    }

    private static Recording MakeSong()
    {
        const float halfBeat = 0.42f;
        Recording song = new(Song.Length * halfBeat);
        for (int i = 0; i < Song.Length; i++)
        {
            float start = i * halfBeat + (Noise.At(i, 77) - 0.5f) * 0.02f; // nobody plays like a clock
            if (Song[i] >= 0)
                song.Add(MathF.Max(start, 0f), 0.42f, Instruments.String(Tone(Song[i]), 3f, 0.62f, i));
            if (i % 8 == 0)
                song.Add(i * halfBeat, 0.36f, Instruments.String(Tone(i / 8 % 4 is 1 or 2 ? 2 : 0) / 2f, 4f, 0.8f, i + 100));
            if (i % 8 == 4)
                song.Add(i * halfBeat, 0.2f, Instruments.String(Tone(3) / 2f, 3f, 0.8f, i + 200));
        }
        return song;
    }

    /// <summary>Waves that come and go, and a wind that never quite sleeps; the two take turns evenly, so the end meets the start.</summary>
    private static Recording MakeShore()
    {
        const float length = 16f;
        Recording shore = Endless(length, 0.5f, time => 0.03f + 0.012f * MathF.Sin(time / length * MathF.Tau * 2f));
        for (int wave = 0; wave < 4; wave++)
        {
            shore.Add(wave * 4f, 0.9f, Instruments.Rush(
                6f, time => 0.05f + 0.11f * MathF.Exp(-MathF.Abs(time - 2f) * 1.3f), time => MathF.Pow(MathF.Sin(time / 6f * MathF.PI), 3f), wave + 9));
        }
        return shore;
    }

    /// <summary>Small bells in a wind that comes in gusts.</summary>
    private static Recording MakeWindchimes()
    {
        const float length = 14f;
        Recording chimes = new(length);
        for (int i = 0; i < 26; i++)
        {
            float gust = i % 13 / 13f, start = (i < 13 ? 0.6f : 7.4f) + gust * gust * 4.2f + Noise.At(i, 5, 30) * 0.25f;
            int tone = (int)(Noise.At(i, 6, 30) * 5f);
            chimes.Add(start, 0.06f + 0.07f * Noise.At(i, 7, 30), Instruments.Bell(Scale[tone] * 8f, 1.8f));
        }
        return chimes;
    }

    /// <summary>Air or water that never rests: its end passes into its start.</summary>
    private static Recording Endless(float seconds, float volume, Func<float, float> brightness, int seed = 1)
    {
        const float passing = 1f;
        float Volume(float time) => MathF.Sqrt(MathF.Min(1f, MathF.Min(time, seconds + passing - time) / passing));
        return new Recording(seconds).Add(0f, volume, Instruments.Rush(seconds + passing, brightness, Volume, seed));
    }

    /// <summary>From 0 to 1 and back, loudest at one moment; all in seconds.</summary>
    private static float Swell(float time, float loudest, float width) => MathF.Exp(-MathF.Pow((time - loudest) / width, 2f));

    private static float Tone(int step) => Scale[step % Scale.Length] * MathF.Pow(2f, step / Scale.Length);
}
