using System.Reflection;

namespace Engine.UI.Fonts;

/// <summary>The font that is part of the engine, and what the system has for characters that it lacks.</summary>
internal static class FontFiles
{
    /// <summary>Fonts with rare Chinese characters, the first one found counts.</summary>
    private static readonly string[] Fallbacks =
    [
        "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
        "/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc",
        "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
        @"C:\Windows\Fonts\simhei.ttf",
        "/System/Library/Fonts/STHeiti Medium.ttc",
    ];

    private static readonly Lazy<FontFace?> LazyFallback = new(FindFallback);

    /// <summary>None where the system has no such font.</summary>
    public static FontFace? Fallback => LazyFallback.Value;

    public static FontFace ReadOwn(string name, bool isBold)
    {
        using Stream stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"fonts/{name}")
            ?? throw new InvalidOperationException($"the engine's font {name} is missing");
        byte[] data = new byte[stream.Length];
        stream.ReadExactly(data);
        return FontFace.Read(data, name, isBold);
    }

    private static FontFace? FindFallback()
    {
        foreach (string path in Fallbacks)
        {
            try
            {
                if (File.Exists(path))
                    return FontFace.Read(File.ReadAllBytes(path), path);
            }
            catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                Log.Warning($"the font {path} can't be read: {error.Message}");
            }
        }
        return null;
    }
}
