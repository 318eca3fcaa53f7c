/*
 * Packs colours into bytes and converts them to and from Color, whose float maths Lerp borrows.
 * Floats are clamped to 0 to 1 on the way in, so brighter values are lost. Parsing reads the
 * digits as one number, then splits it by their count.
 */
using System.Globalization;

namespace Engine.Maths;

/// <summary>A colour of four bytes, as vertices and pixels hold it.</summary>
[ForScripts]
public record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Color32 White = new(255, 255, 255);

    public static implicit operator Color32(Color color)
        => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    public static implicit operator Color(Color32 color)
        => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    public static Color32 Lerp(Color32 from, Color32 to, float fraction) => Color.Lerp(from, to, fraction);

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without the sign.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color32 color)
    {
        color = default;
        if (text.StartsWith("#"))
            text = text[1..];
        // Empty text and other characters fail here; wrong lengths such as "#12345" fail in the
        // switch.
        if (!uint.TryParse(text, NumberStyles.AllowHexSpecifier, null, out uint value))
            return false;
        switch (text.Length)
        {
            case 3:
                // Times 17 doubles a hex digit: f gives 15 * 17 = 255, and 8 gives 136, which is
                // 88 in hex.
                color = new((byte)((value >> 8 & 15) * 17), (byte)((value >> 4 & 15) * 17), (byte)((value & 15) * 17));
                return true;
            case 6:
                color = new((byte)(value >> 16), (byte)(value >> 8), (byte)value);
                return true;
            case 8:
                color = new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// The cast cuts off decimals, so adding 0.5 rounds to the nearest: 0.5 gives 128.
    /// </summary>
    private static byte ToByte(float channel) => (byte)(Scalar.Clamp01(channel) * 255f + 0.5f);
}
