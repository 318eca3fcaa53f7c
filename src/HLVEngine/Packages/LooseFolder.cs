using System.Collections.Concurrent;

namespace HLVEngine.Packages;

/// <summary>The loose files below a folder, found without regard to letter case.</summary>
/// <param name="root">The folder; it may be missing.</param>
/// <param name="isFixed">Nobody changes the files while the program runs, so each folder is listed once.</param>
internal sealed class LooseFolder(string root, bool isFixed)
{
    private readonly ConcurrentDictionary<string, Dictionary<string, string>> _listings = new();

    /// <summary>The full path of a file, by its resolved path below the root; none when there is none.</summary>
    public string? Find(string path)
    {
        string folder = root;
        if (!isFixed && File.Exists(Path.Join(root, path)))
            return Path.Join(root, path);
        foreach (string part in path.Split('/'))
        {
            if (!(isFixed ? _listings.GetOrAdd(folder, List) : List(folder)).TryGetValue(part, out string? name))
                return null;
            folder = Path.Join(folder, name);
        }
        return File.Exists(folder) ? folder : null;
    }

    /// <summary>The names in a folder. Of two that differ in case only, the first in the alphabet counts.</summary>
    private static Dictionary<string, string> List(string folder)
    {
        Dictionary<string, string> names = new(StringComparer.OrdinalIgnoreCase);
        try
        {
            if (Directory.Exists(folder))
            {
                foreach (string entry in Directory.EnumerateFileSystemEntries(folder).Order(StringComparer.Ordinal))
                    names.TryAdd(Path.GetFileName(entry), Path.GetFileName(entry));
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LibraryLog.Warning($"the folder {folder} can't be listed: {error.Message}");
        }
        return names;
    }
}
