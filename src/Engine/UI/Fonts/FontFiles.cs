using System.Reflection;

namespace Engine.UI.Fonts;

/// <summary>The fonts that are part of the engine.</summary>
internal static class FontFiles
{
    private static readonly Lazy<FontFace> LazyRegular = new(static () => Read("sans-regular.otf", isBold: false));
    private static readonly Lazy<FontFace> LazyBold = new(static () => Read("sans-bold.otf", isBold: true));

    /// <summary>It also stands in for letters that other fonts lack.</summary>
    public static FontFace Regular => LazyRegular.Value;

    public static FontFace Bold => LazyBold.Value;

    private static FontFace Read(string name, bool isBold)
    {
        using Stream stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"fonts/{name}")
            ?? throw new InvalidOperationException($"the engine's font {name} is missing");
        return FontFace.Read(stream, name, isBold);
    }
}
