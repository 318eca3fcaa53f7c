/*
 * Holds a colour in floats and does its sums channel by channel, alpha included, without clamping,
 * so results may leave 0 to 1. Lerp goes through the two Vector4 conversions. Parsing goes through
 * Color32, so parsed colours have only byte precision.
 */
namespace Engine.Maths;

/// <summary>A colour of four floats, not premultiplied; 1 is full.</summary>
[ForScripts]
public record struct Color(float R, float G, float B, float A = 1f)
{
    public static readonly Color White = new(1f, 1f, 1f);
    public static readonly Color Black = new(0f, 0f, 0f);
    public static readonly Color Clear = new(0f, 0f, 0f, 0f);
    public static readonly Color Red = new(1f, 0f, 0f);
    public static readonly Color Green = new(0f, 1f, 0f);
    public static readonly Color Blue = new(0f, 0f, 1f);

    /// <summary>
    /// Scales alpha as well: White * 0.5f is half transparent. WithAlpha can set it back.
    /// </summary>
    public static Color operator *(Color color, float factor)
        => new(color.R * factor, color.G * factor, color.B * factor, color.A * factor);

    public static Color operator *(Color left, Color right)
        => new(left.R * right.R, left.G * right.G, left.B * right.B, left.A * right.A);

    public static Color operator +(Color left, Color right)
        => new(left.R + right.R, left.G + right.G, left.B + right.B, left.A + right.A);

    public static implicit operator Vector4(Color color) => new(color.R, color.G, color.B, color.A);

    public static implicit operator Color(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    /// <summary>Linear interpolation; the fraction is clamped to 0 to 1.</summary>
    public static Color Lerp(Color from, Color to, float fraction)
        => Vector4.Lerp(from, to, Scalar.Clamp01(fraction));

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without the sign.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        bool parsed = Color32.TryParse(text, out Color32 bytes);
        // The conversion divides by 255, so "#ff8000" gives a green of 128 / 255, about 0.502.
        // After a failed parse the colour equals Clear.
        color = bytes;
        return parsed;
    }

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };
}
