using Client.Core.Files;
using Google.Protobuf;

namespace Client.Data.Tables;

/// <summary>Reads the game's tables when they are first asked for and keeps them. Main thread only.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class ConfigBinManager
{
    private const string Folder = "Data/ConfigBins/Vellum/";

    private readonly Dictionary<string, object> _tables = [];

    public static ConfigBinManager Instance { get; } = new();

    /// <summary>The table of a type; the same object for every caller.</summary>
    /// <exception cref="IOException">Its file can't be read, or holds something else.</exception>
    public T? GetConfig<T>() where T : class, IMessage<T>, new()
    {
        string name = typeof(T).Name;
        if (_tables.TryGetValue(name, out object? cached))
            return cached as T;
        T table = new();
        table.MergeFrom(NativeFileReader.ReadAllBytes($"{Folder}{name.Replace("Config", "")}.bin"));
        _tables.Add(name, table);
        return table;
    }
}
