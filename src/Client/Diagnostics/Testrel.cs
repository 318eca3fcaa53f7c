namespace Client.Diagnostics;

/// <summary>The functions that a test tool can call. Main thread only.</summary>
public static class Testrel
{
    private static readonly Dictionary<string, Func<string, string>> Handlers = [];

    public static IReadOnlyCollection<string> RegisteredNames => Handlers.Keys;

    /// <param name="name">What the tool calls it.</param>
    /// <param name="handler">Gets the tool's text and gives the answer.</param>
    public static void Register(string name, Func<string, string> handler) => Handlers[name] = handler;

    public static void Unregister(string name) => Handlers.Remove(name);

    internal static string Call(string name, string text)
        => Handlers.TryGetValue(name, out Func<string, string>? handler) ? handler(text) : "no such func:" + name;
}
