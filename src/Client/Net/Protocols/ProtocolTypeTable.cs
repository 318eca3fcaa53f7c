using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>Objects and classes that messages name by numbers. Belongs to the main thread.</summary>
public static class ProtocolTypeTable
{
    private static readonly Dictionary<int, object?> Objects = [];
    private static readonly Dictionary<int, Type> Classes = [];

    public static void Add(int id, object value) => Objects[id] = value;

    public static void Add(int id, Type type) => Classes[id] = type;

    public static object? GetObject(int id) => Objects.GetValueOrDefault(id);

    public static Type? GetClass(int id) => Classes.GetValueOrDefault(id);

    /// <summary>Forgets an object; its number stays taken.</summary>
    public static void Clear(int id) => Objects[id] = null;

    /// <summary>A stream for the answer to a message.</summary>
    public static OctetsStream MakeAnswer(int messageType, OctetsStream message) => new();
}
