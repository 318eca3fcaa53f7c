namespace Packer;

/// <summary>Keeps a folder the same as others together: for files that the game reads as they are.</summary>
public static class FolderMirror
{
    public static void Update(IEnumerable<string> sources, string target)
    {
        HashSet<string> wanted = [];
        foreach (string source in sources.Where(Directory.Exists))
        {
            foreach (string file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
            {
                string copy = Path.Join(target, Path.GetRelativePath(source, file));
                if (!wanted.Add(copy))
                    throw new ContentException($"{file} is there twice");
                FileInfo original = new(file), existing = new(copy);
                if (existing.Exists && existing.Length == original.Length && existing.LastWriteTimeUtc == original.LastWriteTimeUtc)
                    continue;
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                original.CopyTo(copy, overwrite: true);
            }
        }
        if (!Directory.Exists(target))
            return;
        foreach (string file in Directory.EnumerateFiles(target, "*", SearchOption.AllDirectories))
        {
            if (!wanted.Contains(file))
                File.Delete(file);
        }
    }
}
