namespace Engine.Assets;

/// <summary>The files and assets that are shipped with the program and always there: the start scene, its panels, shaders.</summary>
/// <remarks>Paths of assets may leave out the extension, use "/", and ignore letter case.</remarks>
public static class BuiltInResources
{
    private static Dictionary<string, string> _files = new(StringComparer.OrdinalIgnoreCase); // where the program has them

    /// <summary>What the running world has loaded of the files that are mounted now.</summary>
    private static Assets Now
    {
        get
        {
            Assets now = World.Current.System<Assets>();
            if (now.Files != _files)
                (now.Files, now.Loaded) = (_files, new(StringComparer.OrdinalIgnoreCase));
            return now;
        }
    }

    /// <summary>Takes all files below a folder as the built-in resources.</summary>
    public static void Mount(string folder)
    {
        _files = new(StringComparer.OrdinalIgnoreCase);
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            _files[Path.GetRelativePath(folder, file).Replace('\\', '/')] = file;
    }

    /// <summary>The content of a file by its full name; none when missing.</summary>
    public static ReadOnlyMemory<byte>? ReadFile(string path)
    {
        if (!_files.TryGetValue(path, out string? file))
            return null;
        using FileSource source = new(file);
        byte[] content = GC.AllocateUninitializedArray<byte>((int)source.Length);
        source.Read(0, content);
        return content.AsMemory(ByteOrderMark.LengthIn(content));
    }

    /// <summary>Begins to read a picture on another thread, for whoever loads it soon.</summary>
    /// <param name="file">Its full name.</param>
    public static void Prepare(string file) => Now.Prepared[file] = Task.Run(
        () => ReadFile(file) is { } content ? AssetKinds.Read(AssetKinds.Of(file)!, new(file, content, Load)) : null);

    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    /// <summary>An asset by path and class; none when missing, damaged (logged) or of another class.</summary>
    public static EngineObject? Load(string path, Type type)
    {
        if (AssetKinds.Of(path) is { } named && AssetKinds.As(LoadFile(path, named), type) is { } asset)
            return asset;
        foreach ((string extension, AssetKind kind) in AssetKinds.All)
        {
            if (AssetKinds.As(LoadFile(path + extension, kind), type) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Lets go of an asset that is hardly needed again: it is freed once nothing uses it, and read anew for whoever asks.</summary>
    /// <param name="path">Without the extension.</param>
    public static void Forget(string path)
    {
        foreach ((string extension, _) in AssetKinds.All)
            Now.Loaded.Remove(path + extension);
    }

    private static EngineObject? LoadFile(string file, AssetKind kind)
    {
        Assets now = Now;
        if (now.Loaded.TryGetValue(file, out EngineObject? loaded) && loaded.Exists())
            return loaded;
        if (now.Prepared.Remove(file, out Task<EngineObject?>? prepared) && prepared.GetAwaiter().GetResult() is { } early)
            return now.Loaded[file] = early;
        if (ReadFile(file) is not { } content)
            return null;
        if (!now.BeingBuilt.Add(file))
        {
            Log.Error($"the asset {file} refers to itself");
            return null;
        }
        EngineObject? made = AssetKinds.Read(kind, new(file, content, Load));
        now.BeingBuilt.Remove(file);
        return made is null ? null : now.Loaded[file] = made;
    }

    private sealed class Assets : WorldSystem
    {
        public readonly HashSet<string> BeingBuilt = new(StringComparer.OrdinalIgnoreCase);
        public readonly Dictionary<string, Task<EngineObject?>> Prepared = new(StringComparer.OrdinalIgnoreCase);
        public Dictionary<string, EngineObject> Loaded = [];
        public Dictionary<string, string>? Files;
    }
}
