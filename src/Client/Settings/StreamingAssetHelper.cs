using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Engine.Assets;

namespace Client.Settings;

/// <summary>Reads the files that were shipped with the program, or those that a developer put in their place.</summary>
[ForScripts]
public static class StreamingAssetHelper
{
    private static readonly PerWorld<string?> DebugBaseDir = new();

    public static string? GetDebugBaseDir() => DebugBaseDir.Value;

    /// <summary>Files below "streamingassets" in this folder go before the shipped ones from now on.</summary>
    public static void SetDebugBaseDir(string directory) => DebugBaseDir.Value = Path.Combine(directory, "streamingassets");

    /// <summary>The full path of a shipped file.</summary>
    public static string MakePath(string relativePath) => Path.Combine(AppPaths.StreamingAssets, relativePath);

    /// <summary>The full path of the file that counts: the developer's if there is one, else the shipped one.</summary>
    /// <exception cref="UnauthorizedAccessException">The path leaves the folder of these files.</exception>
    [NotForScripts]
    public static string FindFile(string relativePath)
    {
        string path = MakePath(relativePath);
        return SafeFile.IsBelow(AppPaths.StreamingAssets, path)
            ? FindDebugFile(relativePath) ?? path
            : throw new UnauthorizedAccessException($"{relativePath} isn't one of the shipped files");
    }

    /// <exception cref="IOException">There is no such file, or it can't be read.</exception>
    public static string ReadFileText(string relativePath) => File.ReadAllText(FindFile(relativePath));

    /// <summary>The root of a shipped XML file; none when the file is missing or damaged (logged).</summary>
    [NotForScripts]
    public static XElement? ReadXml(string relativePath)
    {
        try
        {
            return SafeXml.Parse(ReadFileText(relativePath));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or XmlException)
        {
            Log.Warning($"{relativePath} can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>An attribute of a shipped XML file's root; none when it isn't there, or when the file is missing or damaged (logged).</summary>
    [NotForScripts]
    public static string? ReadAttribute(string relativePath, string name) => ReadXml(relativePath)?.Attribute(name)?.Value;

    /// <summary>Copies a shipped folder with everything in it. Files that are there already are replaced.</summary>
    /// <param name="source">Relative to the shipped files.</param>
    /// <param name="destination">The folder that gets the contents.</param>
    /// <param name="progress">What the player may read meanwhile.</param>
    /// <returns>Whether all of it has arrived.</returns>
    [NotForScripts]
    public static bool CopyAssetDirectory(string source, string destination, string progress)
    {
        Log.Info($"CopyAssetDirectory, sourceDir = {source}, destDir = {destination}: {progress}");
        return Guard.TryOnDisk($"{source} can't be copied to {destination}", () =>
        {
            string root = MakePath(source);
            foreach (string file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories))
            {
                using FileStream content = File.OpenRead(file);
                SafeFile.Write(Path.Join(destination, Path.GetRelativePath(root, file)), content.CopyTo);
            }
        });
    }

    private static string? FindDebugFile(string relativePath)
    {
        if (DebugBaseDir.Value is null)
            return null;
        string path = Path.Combine(DebugBaseDir.Value, relativePath);
        return File.Exists(path) ? path : null;
    }
}
