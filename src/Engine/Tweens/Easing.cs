namespace Engine.Tweens;

/// <summary>The curves behind <see cref="Ease"/>.</summary>
public static class Easing
{
    private const float Overshoot = 1.70158f; // overshoots the end by 10 %
    private const float ElasticPeriod = 0.3f;

    /// <summary>Times a flash goes to the end value.</summary>
    private const int Flashes = 3;

    /// <summary>The eased way from 0 to 1; some curves leave that range in between.</summary>
    public static float Apply(Ease ease, float time)
    {
        if (time <= 0f)
            return 0f;
        if (time >= 1f)
            return 1f;
        if (ease == Ease.InOutCycloid)
            return time - MathF.Sin(2f * MathF.PI * time) / (2f * MathF.PI);
        if (ease <= Ease.Linear || ease > Ease.InOutFlash)
            return time;

        int code = ease - Ease.InSine; // the curves come in threes: in, out, in-out
        if (ease >= Ease.Flash)
        {
            if (ease == Ease.Flash)
                return Swing(time);
            code--; // a flash has a plain form before its three
        }
        int curve = code / 3;
        return (code % 3) switch
        {
            0 => In(curve, time),
            1 => Out(curve, time),
            _ => time < 0.5f ? In(curve, time * 2f) / 2f : 0.5f + Out(curve, time * 2f - 1f) / 2f,
        };
    }

    private static float Out(int curve, float time) => 1f - In(curve, 1f - time);

    private static float In(int curve, float t) => curve switch
    {
        0 => 1f - MathF.Cos(t * MathF.PI / 2f),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => t <= 0f ? 0f : MathF.Pow(2f, 10f * (t - 1f)),
        6 => 1f - MathF.Sqrt(1f - t * t),
        7 => t <= 0f || t >= 1f ? t
            : -MathF.Pow(2f, 10f * (t - 1f)) * MathF.Sin((t - 1f - ElasticPeriod / 4f) * 2f * MathF.PI / ElasticPeriod),
        8 => t * t * ((Overshoot + 1f) * t - Overshoot),
        9 => 1f - Bounce(1f - t),
        _ => Swing(t) * t,
    };

    private static float Bounce(float t)
    {
        const float Steepness = 7.5625f, Width = 2.75f;
        if (t < 1f / Width)
            return Steepness * t * t;
        (float middle, float height) = t < 2f / Width ? (1.5f, 0.75f) : t < 2.5f / Width ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= middle / Width;
        return Steepness * t * t + height;
    }

    /// <summary>Goes evenly up and down between 0 and 1, and ends at 1.</summary>
    private static float Swing(float t)
    {
        float phase = t * (2 * Flashes - 1) % 2f;
        return phase <= 1f ? phase : 2f - phase;
    }
}
