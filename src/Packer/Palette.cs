using Engine.Maths;

namespace Packer;

/// <summary>The colours of the island. Everything that is painted or modelled takes its colours from here.</summary>
internal static class Palette
{
    public static readonly Color Ink = Of("#1d2b36");
    public static readonly Color Night = Of("#2c4656");
    public static readonly Color Sea = Of("#3b8a96");
    public static readonly Color Shallows = Of("#7cc4b8");
    public static readonly Color Jade = Of("#6fae7d");
    public static readonly Color Moss = Of("#4c8a68");
    public static readonly Color Meadow = Of("#a9c878");
    public static readonly Color Sand = Of("#ecd9ae");
    public static readonly Color Paper = Of("#f8efdd");
    public static readonly Color Gold = Of("#f2bf62");
    public static readonly Color Lantern = Of("#f08a4b");
    public static readonly Color Blossom = Of("#f2a9a4");
    public static readonly Color Rose = Of("#d9706c");
    public static readonly Color Wood = Of("#8a5f46");
    public static readonly Color DarkWood = Of("#5b4038");
    public static readonly Color Stone = Of("#9aa3a0");
    public static readonly Color Dawn = Of("#fbd7a5");
    public static readonly Color Sky = Of("#8fc7cf");

    private static Color Of(string text) => Color.TryParse(text, out Color color) ? color : throw new ArgumentException(text);
}
