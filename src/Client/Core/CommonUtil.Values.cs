namespace Client.Core;

public static partial class CommonUtil
{
    public static bool Color32Equals(Color32 color, byte r, byte g, byte b, byte a) => color == new Color32(r, g, b, a);

    public static byte GetAlpha(Color32 color) => color.A;

    /// <summary>Reads 0xAARRGGBB.</summary>
    public static Color32 ArgbToColor32(int argb) => new((byte)(argb >> 16), (byte)(argb >> 8), (byte)argb, (byte)(argb >> 24));

    /// <summary>Six hexadecimal digits: red, green, blue.</summary>
    public static string ColorToHex(Color32 color) => $"{color.R:x2}{color.G:x2}{color.B:x2}";

    /// <summary>The length of an offset on the ground, whatever it climbs.</summary>
    public static float HorizontalLength(Vector3 offset) => new Vector2(offset.X, offset.Z).Length();
}
