using System.Collections;
using Client.Core.Files;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Client.Data.Tables;

/// <summary>Reads the game's tables when they are first asked for and keeps them. Main thread only.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class ConfigBinManager : WorldSystem<ConfigBinManager>
{
    private const string Folder = "Data/ConfigBins/Vellum/";
    private const string Suffix = "Config"; // a table is the message of its rows' name with this behind it

    private readonly Dictionary<string, IMessage> _tables = [];

    /// <summary>Finds out what tables are like, which takes longer than a frame should. Callable from any thread.</summary>
    public static void Prepare() => _ = TablesReflection.Descriptor;

    /// <summary>The table of a type; the same object for every caller.</summary>
    /// <exception cref="IOException">Its file can't be read, or holds something else.</exception>
    public T GetConfig<T>() where T : class, IMessage<T>, new() => (T)Load(new T().Descriptor);

    /// <summary>The rows of a table such as "ItemData"; none when the game has no such table.</summary>
    public IEnumerable? FindRows(string name)
        => TablesReflection.Descriptor.FindTypeByName<MessageDescriptor>(name + Suffix) is { } kind
            ? (IEnumerable)kind.FindFieldByName("items").Accessor.GetValue(Load(kind))
            : null;

    private IMessage Load(MessageDescriptor kind)
    {
        if (_tables.TryGetValue(kind.Name, out IMessage? table))
            return table;
        table = kind.Parser.ParseFrom(NativeFileReader.ReadAllBytes($"{Folder}{kind.Name[..^Suffix.Length]}.bin"));
        _tables.Add(kind.Name, table);
        return table;
    }
}
