using Packer.Painting;

namespace Packer.Sounds;

/// <summary>The sounds that recordings are made of. Frequencies are in Hertz, times in seconds.</summary>
public static class Instruments
{
    /// <summary>A plucked string: noise that goes round and loses its edge with every turn.</summary>
    public static IEnumerable<float> String(float frequency, float seconds, float softness = 0.5f, int seed = 1)
    {
        float turn = Recording.Rate / frequency;
        float[] loop = new float[(int)(turn - 0.6f)];
        float last = 0f;
        for (int i = 0; i < loop.Length; i++)
            loop[i] = last = last * softness + (Noise.At(i, seed) * 2f - 1f) * (1f - softness);
        float middle = loop.Average(); // no part of the tone, but a click at both ends
        for (int i = 0; i < loop.Length; i++)
            loop[i] -= middle;
        // A turn takes the whole loop, half a sample for losing its edge, and the rest in an all-pass filter; without that, high strings are sharp.
        float rest = turn - loop.Length - 0.5f, pass = (1f - rest) / (1f + rest);
        float before = 0f, soft = 0f, tuned = 0f;
        for (int i = 0, at = 0, count = (int)(seconds * Recording.Rate); i < count; i++, at = (at + 1) % loop.Length)
        {
            float sample = loop[at], softBefore = soft;
            soft = (sample + before) * 0.4985f;
            before = sample;
            loop[at] = tuned = pass * (soft - tuned) + softBefore;
            yield return sample * MathF.Min(1f, i / (0.001f * Recording.Rate)) * Ending(i, count);
        }
    }

    /// <summary>A small bell: tones that don't fit each other and die away one after the other.</summary>
    public static IEnumerable<float> Bell(float frequency, float seconds)
    {
        ReadOnlyMemory<(float Ratio, float Volume, float Decay)> tones =
            new[] { (1f, 0.5f, 2.2f), (2.76f, 0.28f, 3.6f), (5.4f, 0.14f, 6f), (8.93f, 0.08f, 10f) };
        for (int i = 0, count = (int)(seconds * Recording.Rate); i < count; i++)
        {
            float time = i / (float)Recording.Rate, sample = 0f;
            foreach ((float ratio, float volume, float decay) in tones.Span)
                sample += MathF.Sin(time * frequency * ratio * MathF.Tau) * volume * MathF.Exp(-time * decay);
            yield return sample * MathF.Min(1f, time * 600f) * Ending(i, count);
        }
    }

    /// <summary>Air and water: noise with only its low part let through.</summary>
    /// <param name="brightness">Gives for a time how much of the high part stays, 0 to 1.</param>
    /// <param name="volume">Gives for a time how loud it is.</param>
    /// <param name="seed">Another number gives another noise.</param>
    public static IEnumerable<float> Rush(float seconds, Func<float, float> brightness, Func<float, float> volume, int seed = 1)
    {
        float low = 0f, lower = 0f;
        for (int i = 0, count = (int)(seconds * Recording.Rate); i < count; i++)
        {
            float time = i / (float)Recording.Rate, open = brightness(time);
            low += (Noise.At(i, seed) * 2f - 1f - low) * open;
            lower += (low - lower) * open;
            yield return lower * volume(time);
        }
    }

    /// <summary>What still rings dies away over the last 0.2 seconds; cut off, it would click.</summary>
    private static float Ending(int sample, int count) => MathF.Min(1f, (count - sample) / (0.2f * Recording.Rate));
}
