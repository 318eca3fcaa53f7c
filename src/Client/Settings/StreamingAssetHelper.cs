using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Engine;
using Engine.Assets;

namespace Client.Settings;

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

    /// <summary>An attribute of a shipped XML file's root; none when it isn't there, or when the file is missing or damaged (logged).</summary>
    public static string? ReadAttribute(string relativePath, string name)
    {
        try
        {
            return SafeXml.Parse(ReadFileText(relativePath)).Attribute(name)?.Value;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or XmlException)
        {
            Log.Warning($"{relativePath} can't be read: {error.Message}");
            return null;
        }
    }

    private static string? FindDebugFile(string relativePath)
    {
        if (_debugBaseDir is null)
            return null;
        string path = Path.Combine(_debugBaseDir, relativePath);
        return File.Exists(path) ? path : null;
    }
}
