namespace Engine.Assets;

/// <summary>The files and assets that are shipped with the program and always there: the start scene, its panels, shaders.</summary>
/// <remarks>Paths have no extension for assets, use "/", and ignore letter case.</remarks>
public static class BuiltInResources
{
    private static readonly Dictionary<string, Func<ReadOnlyMemory<byte>, string, EngineObject?>> Readers = new(StringComparer.OrdinalIgnoreCase)
    {
        [".template.json"] = (text, path) => SceneFile.Read(text, path, Load)[0],
    };

    private static readonly Dictionary<string, EngineObject> Loaded = new(StringComparer.OrdinalIgnoreCase);
    private static Dictionary<string, string> _files = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Takes all files below a folder as the built-in resources.</summary>
    public static void Mount(string folder)
    {
        Loaded.Clear();
        _files = new(StringComparer.OrdinalIgnoreCase);
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            _files[Path.GetRelativePath(folder, file).Replace('\\', '/')] = file;
    }

    /// <summary>Teaches the resources a kind of asset by its file extension, such as ".png".</summary>
    public static void AddReader(string extension, Func<ReadOnlyMemory<byte>, string, EngineObject?> reader)
        => Readers[extension] = reader;

    /// <summary>The content of a file by its full name; none when missing.</summary>
    public static ReadOnlyMemory<byte>? ReadFile(string path)
        => _files.TryGetValue(path, out string? file) ? (ReadOnlyMemory<byte>?)File.ReadAllBytes(file) : null;

    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    /// <summary>An asset by path and class; none when missing, damaged (logged) or of another class.</summary>
    public static EngineObject? Load(string path, Type type)
    {
        foreach ((string extension, Func<ReadOnlyMemory<byte>, string, EngineObject?> reader) in Readers)
        {
            string file = path + extension;
            if (!Loaded.TryGetValue(file, out EngineObject? asset) || !asset.Exists())
            {
                if (ReadFile(file) is not { } content || Read(reader, content, file) is not { } made)
                    continue;
                Loaded[file] = asset = made;
            }
            if (type.IsInstanceOfType(asset))
                return asset;
            if (asset is GameObject template && template.GetComponent(type) is { } component)
                return component;
        }
        return null;
    }

    private static EngineObject? Read(
        Func<ReadOnlyMemory<byte>, string, EngineObject?> reader, ReadOnlyMemory<byte> content, string file)
    {
        try
        {
            return reader(content, file);
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Error($"a built-in resource is damaged: {error.Message}");
            return null;
        }
    }
}
