using Engine.Assets;

namespace Client.Update;

/// <summary>Reads the files that were shipped with the program, or those that a developer put in their place.</summary>
public static class StreamingAssetHelper
{
    private static string? _debugBaseDir;

    public static string? GetDebugBaseDir() => _debugBaseDir;

    /// <summary>Files below "streamingassets" in this folder go before the shipped ones from now on.</summary>
    public static void SetDebugBaseDir(string directory) => _debugBaseDir = Path.Combine(directory, "streamingassets");

    /// <summary>The full path of a shipped file.</summary>
    public static string MakePath(string relativePath) => Path.Combine(AppPaths.StreamingAssets, relativePath);

    /// <exception cref="IOException">There is no such file, or it can't be read.</exception>
    public static string ReadFileText(string relativePath)
        => File.ReadAllText(FindDebugFile(relativePath) ?? MakePath(relativePath));

    private static string? FindDebugFile(string relativePath)
    {
        if (_debugBaseDir is null)
            return null;
        string path = Path.Combine(_debugBaseDir, relativePath);
        return File.Exists(path) ? path : null;
    }
}
