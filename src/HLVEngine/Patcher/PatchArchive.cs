using SharpCompress.Writers.SevenZip;

namespace HLVEngine.Patcher;

/// <summary>An update archive: a 7z file with a manifest and the compressed files of a folder.</summary>
public static class PatchArchive
{
    public const string ManifestName = "inc", ContentFolder = "element";

    /// <summary>Bytes. No update of ours comes near; one that does would only fill the player's disk.</summary>
    internal const long MostContent = 8L << 30;

    private const int MostManifest = 64 << 20; // bytes

    /// <summary>Packs a folder that has the manifest and the content folder in it.</summary>
    /// <remarks>The same files always give the same archive, so its digest tells whether something has changed.</remarks>
    public static void Write(string folder, Stream archive)
    {
        using SevenZipWriter writer = new(archive, new SevenZipWriterOptions { LeaveStreamOpen = true });
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            using FileStream content = File.OpenRead(file);
            writer.Write(Path.GetRelativePath(folder, file).Replace('\\', '/'), content, null);
        }
    }

    /// <summary>Reads an archive whole, believing nothing that it says.</summary>
    /// <param name="take">Gets the path and the content of each file.</param>
    /// <param name="tellProgress">Hears after each file how much has been read, from 0 to 1.</param>
    /// <exception cref="InvalidDataException">The archive is damaged, too big, or not what its manifest says.</exception>
    internal static PatchManifest Read(string archive, Action<string, byte[]> take, Action<double>? tellProgress = null)
    {
        PatchManifest? manifest = null;
        HashSet<string> files = [];
        string? root = null;
        try
        {
            using FileStream stream = File.OpenRead(archive);
            long left = SevenZipReader.FindLimit(stream.Length);
            SevenZipReader.Read(stream, (name, file) =>
            {
                root ??= FindRoot(name);
                string path = name.StartsWith(root, StringComparison.Ordinal) ? name[root.Length..] : "";
                if (path == ManifestName && file.Length <= MostManifest)
                {
                    using StreamReader reader = new(file, leaveOpen: true);
                    manifest = PatchManifest.Parse(reader.ReadToEnd());
                    return;
                }
                if (!path.StartsWith(ContentFolder + "/", StringComparison.Ordinal) || !files.Add(path = path[(ContentFolder.Length + 1)..]))
                    throw new InvalidDataException($"\"{name}\" doesn't belong into an update");
                byte[] content = CompressedFile.Expand(file, left);
                left -= content.Length;
                take(path, content);
                tellProgress?.Invoke((double)stream.Position / stream.Length);
            });
        }
        catch (Exception error) when (error is not (IOException or UnauthorizedAccessException or InvalidDataException))
        {
            throw new InvalidDataException($"the archive is damaged: {error.Message}", error); // the decoder has many ways to say so
        }
        return manifest is not null && files.SetEquals(manifest.Files)
            ? manifest
            : throw new InvalidDataException("the archive hasn't the files that its manifest names");
    }

    /// <summary>The folder that everything lies in: archivers may add the one that they were told to pack.</summary>
    private static string FindRoot(string name)
        => name == ManifestName || name.StartsWith(ContentFolder + "/", StringComparison.Ordinal) ? "" : name[..(name.IndexOf('/') + 1)];
}
