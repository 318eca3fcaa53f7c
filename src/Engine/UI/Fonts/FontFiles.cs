using System.Reflection;

namespace Engine.UI.Fonts;

/// <summary>The fonts that are part of the engine.</summary>
internal static class FontFiles
{
    public static FontFace Read(string name, bool isBold)
    {
        using Stream stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"fonts/{name}")
            ?? throw new InvalidOperationException($"the engine's font {name} is missing");
        return FontFace.Read(stream, name, isBold);
    }
}
