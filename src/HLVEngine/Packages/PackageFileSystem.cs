/*
 * Turns a path into file content by asking numbered layers in rising order, each for its mounted
 * package and then for its loose files. Setup calls take the lock, build a changed layer and swap
 * in a new immutable map through Publish. Readers take no lock: they walk the map they fetched,
 * which later setup can't alter. Packages leave the map before they are disposed, so a reader that
 * still holds one gets an ObjectDisposedException, and Search starts again with the current map.
 */
using System.Collections.Immutable;
using System.IO.Hashing;
using System.Text;

namespace HLVEngine.Packages;

/// <summary>Answers reads from numbered layers: the lowest layer that has the file wins, and in it a package before loose files.</summary>
/// <remarks>One thread sets the layers up, also again and again; any number of threads read at the same time.</remarks>
internal sealed class PackageFileSystem
{
    /// <summary>
    /// Held by whoever replaces the map: each change starts from the current one, so two at once
    /// would lose a layer.
    /// </summary>
    private readonly Lock _settingUp = new();
    private ImmutableSortedDictionary<int, PackageLayer> _layers = ImmutableSortedDictionary<int, PackageLayer>.Empty;

    /// <summary>The folder that "assets://" stands for: the files shipped with the program.</summary>
    public string ShippedAssets { get; set; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>Changes with the content of the open packages; loose files don't count.</summary>
    public ulong ContentStamp { get; private set; }

    /// <summary>Sets a layer's folder. Packages mounted from the same folder stay until they are opened again.</summary>
    public bool SetLayer(int number, string root, bool readsLooseFiles)
    {
        // Path.GetFullPath throws on a null character, so such a root is refused before it gets
        // there.
        if (number < 0 || root.Contains('\0'))
            return false;
        root = FullPath(root);
        lock (_settingUp)
        {
            // With an unchanged root the mounts and the other settings carry over. A new root
            // starts with no mounts and with default settings.
            PackageLayer? old = _layers.GetValueOrDefault(number);
            PackageLayer made = old is not null && old.Root == root
                ? old with { ReadsLooseFiles = readsLooseFiles }
                : new(root, readsLooseFiles);
            // The copy still holds the loose folder of the old settings, so it is built again
            // here, which also forgets names remembered by a read-only layer.
            Publish(number, made.WithLooseFolder());
            // Only after publishing, so that a reader who fetches the map from now on can't meet a
            // disposed package.
            if (old is not null && old.Root != root)
                Close(old.Mounts.Values);
        }
        return true;
    }

    /// <summary>
    /// Does nothing for a layer that wasn't set up. The callback runs under the lock and returns a
    /// changed copy.
    /// </summary>
    public void Change(int number, Func<PackageLayer, PackageLayer> change)
    {
        lock (_settingUp)
        {
            if (_layers.GetValueOrDefault(number) is { } layer)
                Publish(number, change(layer).WithLooseFolder());
        }
    }

    /// <summary>Mounts a package file of the layer's folder under a name; an earlier mount of that name gives way.</summary>
    public bool Open(int number, string file, string name)
    {
        lock (_settingUp)
        {
            // The folder is listed afresh even if the layer is read-only, so a package file that
            // has just appeared is found.
            if (_layers.GetValueOrDefault(number) is not { } layer || PackagePath.Resolve(file) is not { } resolved
                || new LooseFolder(layer.Root, isFixed: false).Find(resolved) is not { } path)
                return false;
            PackageReader package;
            try
            {
                package = new(path);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                LibraryLog.Error($"the package can't be opened: {error.Message}");
                // The map is untouched at this point, so an earlier mount of that name goes on
                // serving reads.
                return false;
            }
            // FindMount looks names up in folded form and by exact comparison, so they must be
            // stored folded.
            string mount = PackagePath.Fold(name);
            PackageReader? old = layer.Mounts.GetValueOrDefault(mount);
            Publish(number, layer with { Mounts = layer.Mounts.SetItem(mount, package) });
            old?.Dispose();
            return true;
        }
    }

    public void CloseAll()
    {
        // Walks the keys of the map as it was at the start; the swaps made inside the loop don't
        // disturb it.
        foreach (int number in _layers.Keys)
            CloseAll(number);
    }

    /// <summary>Closes the packages of one layer.</summary>
    public void CloseAll(int number)
    {
        lock (_settingUp)
        {
            if (_layers.GetValueOrDefault(number) is not { } layer)
                return;
            Publish(number, layer with { Mounts = layer.Mounts.Clear() });
            Close(layer.Mounts.Values);
        }
    }

    /// <summary>
    /// Packed content isn't read and a loose file isn't opened, so a later Read can still fail.
    /// </summary>
    public bool Exists(string path) => Locate(path) is { } located && Search(located, readsContent: false, out _);

    /// <summary>Reads a whole file, packed or loose.</summary>
    /// <returns>False when no layer has the file or it is damaged, which is logged.</returns>
    public bool Read(string path, out NativeBuffer content)
    {
        content = default;
        return Locate(path) is { } located && Search(located, readsContent: true, out content);
    }

    /// <summary>Reads a loose file by its full path, or by one below the layers' folders.</summary>
    public bool ReadLooseFile(string path, out NativeBuffer content)
    {
        content = default;
        if (path.Contains('\0'))
            return false;
        if (FullPathOf(path) is { } full)
        {
            LooseFolder folder = new(Path.GetDirectoryName(full) ?? full, isFixed: false);
            return folder.Find(Path.GetFileName(full)) is { } file && ReadLoose(file, out content);
        }
        if (PackagePath.Resolve(path) is not { } resolved)
            return false;
        // A file that is found but can't be read doesn't end the search; the next layer gets its
        // turn.
        foreach (PackageLayer layer in Volatile.Read(ref _layers).Values)
        {
            if (layer.Loose?.Find(resolved) is { } file && ReadLoose(file, out content))
                return true;
        }
        return false;
    }

    private bool Search(string path, bool readsContent, out NativeBuffer content)
    {
        content = default;
        string folded = PackagePath.Fold(path);
        byte[] bytes = Encoding.UTF8.GetBytes(folded);
        for (int attempt = 0; ; attempt++)
        {
            try
            {
                foreach (PackageLayer layer in Volatile.Read(ref _layers).Values)
                {
                    if (FindMount(layer, folded) is { } package)
                    {
                        // For "maps/a.txt" under the mount "maps", a layer with full paths asks
                        // for all of it; otherwise the slice starts after the slash at index 4 and
                        // leaves "a.txt". FindMount has made sure that there is a slash.
                        ReadOnlySpan<byte> inside = layer.KeepsFullPaths ? bytes : bytes.AsSpan(bytes.IndexOf((byte)'/') + 1);
                        // A damaged entry counts as not found, so the layer's loose file and then
                        // the higher layers are still tried.
                        if (readsContent ? ReadPacked(package, inside, path, out content) : package.Contains(inside))
                            return true;
                    }
                    // Uses the path with its letter case, unlike the folded one for packages,
                    // since LooseFolder tries the exact name first.
                    if (layer.Loose?.Find(path) is { } file && (!readsContent || ReadLoose(file, out content)))
                        return true;
                }
                return false;
            }
            catch (ObjectDisposedException) when (attempt < 100)
            {
                // the package was replaced between finding and reading it: its successor is in place already
            }
        }
    }

    private static bool ReadPacked(PackageReader package, ReadOnlySpan<byte> inside, string path, out NativeBuffer content)
    {
        try
        {
            return package.Read(inside, out content);
        }
        catch (InvalidDataException error)
        {
            // Only damage is handled here; an ObjectDisposedException must pass through to the
            // retry in Search.
            LibraryLog.Error($"{path} is damaged in its package: {error.Message}");
            content = default;
            return false;
        }
    }

    private static bool ReadLoose(string file, out NativeBuffer content)
    {
        content = default;
        NativeBuffer buffer = default;
        try
        {
            using FileStream stream = new(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
            // The checked cast throws for files above 2,147,483,647 bytes, which is handled below
            // like a failed read.
            buffer = NativeBuffer.Allocate(checked((int)stream.Length));
            stream.ReadExactly(buffer.Bytes);
            // Handed over only once it is filled, so the caller doesn't receive the address that
            // the failure path frees.
            content = buffer;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or OverflowException)
        {
            // If opening or measuring failed, the address is still 0, and freeing that does
            // nothing.
            buffer.Release();
            LibraryLog.Warning($"{file} can't be read: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// The mount name is what precedes the first slash: "maps" in "maps/a.txt". A path without a
    /// slash can only be a loose file.
    /// </summary>
    private static PackageReader? FindMount(PackageLayer layer, string folded)
        => folded.IndexOf('/') is > 0 and int end && layer.Mounts.Count > 0
            ? layer.Mounts.GetValueOrDefault(folded[..end])
            : null;

    /// <summary>The path below the layers' folders; none when it lies outside them.</summary>
    private string? Locate(string path)
    {
        if (path.Contains('\0'))
            return null;
        if (FullPathOf(path) is not { } full)
            return PackagePath.Resolve(path);
        // The longest root that contains the file wins: with "/game" and "/game/mods",
        // "/game/mods/x.txt" becomes "x.txt". The result is then sought from the lowest layer on,
        // not just in the one that matched.
        string? nearest = null;
        foreach (PackageLayer layer in Volatile.Read(ref _layers).Values)
        {
            string root = layer.Root;
            // Roots have no trailing separator, so the next character must be one; otherwise
            // "/game" would also match "/gamedata/x.txt".
            if (root.Length > (nearest?.Length ?? 0) && full.StartsWith(root, StringComparison.OrdinalIgnoreCase)
                && full.Length > root.Length && full[root.Length] == Path.DirectorySeparatorChar)
                nearest = root;
        }
        // The rest begins with the separator, which Resolve drops as an empty part.
        return nearest is null ? null : PackagePath.Resolve(full[nearest.Length..]);
    }

    private string? FullPathOf(string path)
        => path.StartsWith("assets://", StringComparison.OrdinalIgnoreCase) || PackagePath.IsRooted(path) ? FullPath(path) : null;

    /// <summary>
    /// Gives roots and requested paths the same form, which the comparisons in SetLayer and Locate
    /// rely on. Callers reject null characters in their paths first.
    /// </summary>
    private string FullPath(string path)
    {
        const string shipped = "assets://";
        if (path.StartsWith(shipped, StringComparison.OrdinalIgnoreCase))
            path = Path.Join(ShippedAssets, path[shipped.Length..]);
        return Path.TrimEndingDirectorySeparator(Path.GetFullPath(path.Replace('\\', '/')));
    }

    /// <summary>
    /// The caller must hold the lock, since this reads the map, changes it and writes it back.
    /// </summary>
    private void Publish(int number, PackageLayer layer)
    {
        ImmutableSortedDictionary<int, PackageLayer> layers = _layers.SetItem(number, layer);
        Volatile.Write(ref _layers, layers);
        XxHash3 stamp = new();
        // Layers and mounts are both sorted, so the stamp depends on what is mounted where and not
        // on the order of opening.
        foreach ((int index, PackageLayer each) in layers)
        {
            foreach ((string mount, PackageReader package) in each.Mounts)
                stamp.Append(Encoding.UTF8.GetBytes($"{index} {mount} {package.ContentStamp}\n"));
        }
        ContentStamp = stamp.GetCurrentHashAsUInt64();
    }

    /// <summary>
    /// To be called after Publish has taken these packages out of the map.
    /// </summary>
    private static void Close(IEnumerable<PackageReader> packages)
    {
        foreach (PackageReader package in packages)
            package.Dispose();
    }
}
