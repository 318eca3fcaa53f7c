namespace Engine.Rigs;

/// <summary>The way from one view to the next. Files write both values.</summary>
[ForScripts]
public sealed class BlendDefinition
{
    public BlendStyle Style = BlendStyle.Smooth;

    /// <summary>Seconds.</summary>
    public float Time = 2f;

    internal bool IsCut => Style == BlendStyle.Cut || Time <= 0f;

    /// <summary>How much is left of what lay between both views.</summary>
    /// <param name="start">What lay between them.</param>
    /// <param name="speed">What it changed by in a second.</param>
    /// <param name="seconds">Since the beginning.</param>
    internal ViewOffset Left(in ViewOffset start, in ViewOffset speed, float seconds)
    {
        if (seconds >= Time)
            return default;
        float fraction = seconds / Time, rest = 1f - fraction;
        return Style == BlendStyle.Linear
            ? start * rest
            : start * (rest * rest * (1f + 2f * fraction)) + speed * (Time * fraction * rest * rest); // cubic Hermite, with both speeds at its ends
    }
}
