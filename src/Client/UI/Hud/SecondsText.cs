using Engine.UI.Elements;

namespace Client.UI.Hud;

/// <summary>How cool-downs show their seconds: whole ones first, tenths at the end.</summary>
internal static class SecondsText
{
    private static readonly string[] Tenths
        = [.. Enumerable.Range(0, 11).Select(tenth => (tenth / 10f).ToString("0.0"))];

    /// <param name="label">Where to write; none is fine.</param>
    /// <param name="seconds">From 0.</param>
    /// <param name="whole">The number for more than a second.</param>
    public static void Show(Text? label, float seconds, float whole)
        => label.IfExists()?.Content = seconds > 1f ? ((int)whole).ToString() : Tenths[(int)MathF.Round(seconds * 10f, MidpointRounding.AwayFromZero)];

    public static void Clear(Text? label) => label.IfExists()?.Content = "";
}
