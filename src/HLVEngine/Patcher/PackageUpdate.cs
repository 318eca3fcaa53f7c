using HLVEngine.Packages;

namespace HLVEngine.Patcher;

/// <summary>Writes the next set of updated packages: new files, and those of the present set that they don't replace.</summary>
internal sealed class PackageUpdate : IDisposable
{
    private readonly InstalledPackages _installed;
    private readonly Dictionary<string, string> _packages;
    private readonly Dictionary<string, PackageWriter> _writers = [];
    private readonly HashSet<string> _files = [];

    /// <param name="packages">The name of each package and its file.</param>
    public PackageUpdate(InstalledPackages installed, IReadOnlyDictionary<string, string> packages)
    {
        _installed = installed;
        _packages = new(packages, StringComparer.OrdinalIgnoreCase);
        DeleteNext();
        Directory.CreateDirectory(installed.NextFolder);
    }

    /// <summary>Takes a file, unless there is one of that path already: newer ones come first.</summary>
    /// <exception cref="InvalidDataException">The path is in no package.</exception>
    public void Add(string path, byte[] content)
    {
        if (PackagePath.Resolve(path) != path || path.IndexOf('/') is not (> 0 and int end) || !_packages.ContainsKey(path[..end]))
            throw new InvalidDataException($"\"{path}\" is in no package of the game");
        if (_files.Add(PackagePath.Fold(path)))
            WriterOf(path[..end]).Add(path[(end + 1)..], content);
    }

    /// <summary>Writes every package, also those without files.</summary>
    public void AddAllPackages()
    {
        foreach (string name in _packages.Keys)
            WriterOf(name);
    }

    /// <param name="version">What the set makes; its packages are still to be named.</param>
    /// <param name="replacesAll">Whether nothing of the present set stays.</param>
    public void Install(InstalledVersion version, bool replacesAll = false)
    {
        foreach ((string file, PackageWriter writer) in _writers)
        {
            string present = Path.Join(_installed.Folder, file);
            if (!replacesAll && File.Exists(present))
            {
                using PackageReader package = new(present);
                writer.AddMissing(package);
            }
            writer.Finish();
        }
        IEnumerable<string> kept = replacesAll ? [] : _installed.Files;
        version = version with { Packages = [.. kept.Union(_writers.Keys)] };
        CloseWriters();
        _installed.Commit(version);
    }

    public void Dispose()
    {
        CloseWriters();
        DeleteNext();
    }

    private void CloseWriters()
    {
        foreach (PackageWriter writer in _writers.Values)
            writer.Dispose();
        _writers.Clear();
    }

    /// <summary>Whatever is still there comes from an update that has failed or was cut off.</summary>
    private void DeleteNext()
    {
        if (Directory.Exists(_installed.NextFolder))
            Directory.Delete(_installed.NextFolder, recursive: true);
    }

    private PackageWriter WriterOf(string package)
    {
        string file = _packages[package];
        if (!_writers.TryGetValue(file, out PackageWriter? writer))
            _writers[file] = writer = new(Path.Join(_installed.NextFolder, file));
        return writer;
    }
}
