namespace Client.Skills.Acts.Events;

/// <summary>A known look of <see cref="SkillColorEvent"/>.</summary>
/// <param name="Name">Its label in the editor.</param>
/// <param name="HitValue">1: the rim has the colour; 2: everything.</param>
/// <param name="MainColor">Of everything.</param>
/// <param name="FresnelPower">The higher, the narrower the rim.</param>
/// <param name="FresnelColor">Of the rim.</param>
public sealed record SkillColorPreset(string Name, float HitValue, Color MainColor, float FresnelPower, Color FresnelColor)
{
    private static readonly Color White = Rgb(255, 255, 255), Black = Rgb(0, 0, 0);

    /// <summary>All presets by the numbers that acts know them by.</summary>
    public static IReadOnlyDictionary<int, SkillColorPreset> All { get; } = new Dictionary<int, SkillColorPreset>
    {
        [1] = new("红（边缘）", 1f, White, 1.5f, Rgb(255, 0, 0)),
        [2] = new("金（边缘）", 1f, White, 1.5f, Rgb(255, 160, 0)),
        [3] = new("紫（边缘）", 1f, White, 1.5f, Rgb(104, 0, 255)),
        [4] = new("绿（边缘）", 1f, White, 1.5f, Rgb(0, 158, 14)),
        [5] = new("白（边缘）", 1f, White, 2f, White),
        [6] = new("蓝（边缘）", 1f, White, 1.5f, Rgb(0, 139, 255)),
        [7] = new("红", 2f, Rgb(255, 69, 69), 2f, Black),
        [8] = new("金", 2f, Rgb(255, 235, 47), 2f, Black),
        [9] = new("紫", 2f, Rgb(80, 47, 255), 2f, Black),
        [10] = new("绿", 2f, Rgb(69, 255, 71), 2f, Black),
        [11] = new("白", 2f, White, 2f, Black),
        [12] = new("蓝", 2f, Rgb(0, 139, 255), 2f, Black),
    };

    private static Color Rgb(byte red, byte green, byte blue) => new Color32(red, green, blue, 255);
}
