using Client.Sdk;
using Client.Settings;
using Engine.Assets;
using HLVEngine.Packages;

namespace Client.Res.Bundles;

/// <summary>The split cache: loose copies of bundles, which the engine opens without copying them into memory.</summary>
/// <remarks>
/// A bundle is in it when both its files exist: the engine's pack under the bundle's own path, and the header beside it.
/// The cache is emptied when the packages have changed since it was written.
/// </remarks>
public sealed partial class BundleFileLoader
{
    private const string HeaderExtension = ".dep";
    private const string TemporaryExtension = ".tmp";
    private const int CopyBufferLength = 1024;

    /// <summary>Bytes of the disk that the cache leaves free, since what the player does has to be saved there too.</summary>
    private const long LeastFree = 64 << 20;

    private string? _cacheDir;
    private ulong? _splitContent; // of the packages that the cache was made from

    /// <summary>With a slash at its end. Found once, at its first use.</summary>
    public static string CacheDir
    {
        get => Running._cacheDir ??= (ClientHost.Instance.Exists() ? ClientHost.Instance.AssetsPath : AppPaths.PersistentData) + "/cache/";
        internal set
        {
            Running._cacheDir = value;
            Running._splitContent = null;
        }
    }

    /// <summary>Names the packages that the cache was made from.</summary>
    private static string StampFile => CacheDir + "packages.stamp";

    /// <summary>The file of a bundle in the cache; the header's is named like it, with ".dep" at its end.</summary>
    public static string CachePathOf(string path) => CacheDir + path;

    /// <summary>Copies a bundle into the cache when its header asks for it.</summary>
    /// <param name="stream">A bundle file from its start; afterwards it stands behind the header, unless the bundle was split.</param>
    /// <param name="bodyFile">Gets the engine's pack.</param>
    /// <param name="headerFile">Gets the header.</param>
    /// <returns>Whether the bundle is in the cache now. It isn't when the disk is nearly full, or refuses it, which is logged.</returns>
    /// <exception cref="IOException">The header is damaged.</exception>
    public static (bool IsSplit, BundleHeaderReader Header) SplitToCache(Stream stream, string bodyFile, string headerFile)
    {
        BundleHeaderReader header = ReadHeader(stream);
        if ((header.flags & BundleHeaderReader.SplitCache) == 0
            || !AndroidStorageHelper.HasEnoughSpace(CacheDir, (ulong)(stream.Length + LeastFree)))
            return (false, header);
        long headerLength = stream.Position;
        bool isSplit = Guard.TryOnDisk($"the bundle can't be copied to {bodyFile}", () =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(bodyFile)!);
            File.Delete(bodyFile);
            File.Delete(headerFile);
            stream.Position = 0;
            WriteStreamToFile(headerFile + TemporaryExtension, stream, headerLength);
            File.Move(headerFile + TemporaryExtension, headerFile);
            WriteStreamToFile(bodyFile + TemporaryExtension, stream, stream.Length - stream.Position);
            File.Move(bodyFile + TemporaryExtension, bodyFile);
        });
        if (!isSplit)
            stream.Position = headerLength;
        return (isSplit, header);
    }

    /// <summary>Copies the next bytes of a stream into a file: all of them, or there is no file.</summary>
    /// <exception cref="IOException">The stream ends early, or the file can't be written.</exception>
    public static void WriteStreamToFile(string file, Stream stream, long count)
    {
        FileStream created = File.Create(file); // not when another game is writing it
        try
        {
            using FileStream target = created;
            Span<byte> buffer = stackalloc byte[CopyBufferLength];
            while (count > 0)
            {
                Span<byte> part = buffer[..(int)Math.Min(count, CopyBufferLength)];
                if (stream.Read(part) != part.Length)
                    throw new IOException("some thing is wrong");
                target.Write(part);
                count -= part.Length;
            }
        }
        catch (IOException)
        {
            File.Delete(file); // half a file is of no use, and may take the last room of the disk
            throw;
        }
    }

    /// <summary>Forgets the copy of a bundle that has turned out to be damaged.</summary>
    internal static void DeleteSplit(string path)
    {
        if (FindSplit(path) is { } body)
            DeleteSplitFile(body);
    }

    private static void DeleteSplitFile(string body) => Guard.TryOnDisk($"{body} can't be deleted", () =>
    {
        File.Delete(body);
        File.Delete(body + HeaderExtension);
    });

    /// <summary>The file of a bundle in the cache, whether or not it exists; none for paths that lead out of the cache.</summary>
    /// <remarks>Paths come from scripts and downloaded files, and the cache deletes and writes files.</remarks>
    private static string? FindSplit(string path) => CachePathOf(path) is var body && SafeFile.IsBelow(CacheDir, body) ? body : null;

    /// <summary>Whether the cache holds copies from some packages. Another game on the same folder may have newer ones by now.</summary>
    private static bool IsCacheOf(ulong packages)
    {
        try
        {
            return File.ReadAllText(StampFile) == StampOf(packages);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false; // the other game is writing it
        }
    }

    private static string StampOf(ulong packages) => $"{packages:x16}";

    /// <summary>Empties the cache when it was made from other packages than those that are open now.</summary>
    private void DropOutdatedSplits()
    {
        ulong content = PackageFiles.ContentStamp;
        if (_splitContent == content)
            return;
        _splitContent = content;
        Guard.TryOnDisk("the split cache can't be brought up to date", () =>
        {
            Directory.CreateDirectory(CacheDir);
            if (IsCacheOf(content))
                return;
            foreach (string header in Directory.EnumerateFiles(CacheDir, "*" + HeaderExtension, SearchOption.AllDirectories).ToList())
            {
                File.Delete(header[..^HeaderExtension.Length]);
                File.Delete(header);
            }
            File.WriteAllText(StampFile, StampOf(content));
        });
    }
}
