using System.Text;
using SharpCompress.Archives;
using SharpCompress.Archives.SevenZip;
using SharpCompress.Common;
using SharpCompress.Readers;
using SharpCompress.Writers.SevenZip;

namespace HLVEngine.Patcher;

/// <summary>An update archive: a 7z file with a manifest and the compressed files of a folder.</summary>
public static class PatchArchive
{
    public const string ManifestName = "inc", ContentFolder = "element";

    /// <summary>Bytes. No update of ours comes near; one that does would only fill the player's disk.</summary>
    internal const long MostContent = 8L << 30;

    private const long MostManifest = 64 << 20; // bytes

    /// <summary>Packs a folder that has the manifest and the content folder in it.</summary>
    /// <remarks>The same files always give the same archive, so its digest tells whether something has changed.</remarks>
    public static void Write(string folder, string archive)
    {
        string beside = archive + ".tmp";
        using (FileStream stream = File.Create(beside))
        using (SevenZipWriter writer = new(stream, new SevenZipWriterOptions { LeaveStreamOpen = true }))
        {
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            {
                using FileStream content = File.OpenRead(file);
                writer.Write(Path.GetRelativePath(folder, file).Replace('\\', '/'), content, null);
            }
        }
        File.Move(beside, archive, overwrite: true);
    }

    /// <summary>Reads an archive whole, believing nothing that it says.</summary>
    /// <param name="archive">The file.</param>
    /// <param name="take">Gets the path and the content of each file.</param>
    /// <exception cref="InvalidDataException">The archive is damaged, too big, or not what its manifest says.</exception>
    internal static PatchManifest Read(string archive, Action<string, byte[]> take)
    {
        PatchManifest? manifest = null;
        HashSet<string> files = [];
        long left = MostContent;
        try
        {
            using IArchive opened = SevenZipArchive.OpenArchive(archive, new ReaderOptions());
            using IReader reader = opened.ExtractAllEntries();
            while (reader.MoveToNextEntry())
            {
                if (reader.Entry.IsDirectory)
                    continue;
                string name = reader.Entry.Key ?? "";
                using EntryStream stream = reader.OpenEntryStream();
                if (name == ManifestName)
                {
                    manifest = PatchManifest.Parse(ReadText(stream, reader.Entry.Size));
                    continue;
                }
                if (!name.StartsWith(ContentFolder + "/", StringComparison.Ordinal) || !files.Add(name[(ContentFolder.Length + 1)..]))
                    throw new InvalidDataException($"\"{name}\" doesn't belong into an update");
                byte[] content = CompressedFile.Expand(stream, left);
                left -= content.Length;
                take(name[(ContentFolder.Length + 1)..], content);
            }
        }
        catch (Exception error) when (error is not (IOException or UnauthorizedAccessException or InvalidDataException))
        {
            throw new InvalidDataException($"the archive is damaged: {error.Message}", error); // the decoder has many ways to say so
        }
        return manifest is not null && files.SetEquals(manifest.Files)
            ? manifest
            : throw new InvalidDataException("the archive hasn't the files that its manifest names");
    }

    private static string ReadText(Stream stream, long length)
    {
        if (length is < 0 or > MostManifest)
            throw new InvalidDataException("the archive's manifest is too long");
        byte[] text = new byte[length];
        stream.ReadExactly(text);
        return Encoding.UTF8.GetString(text);
    }
}
