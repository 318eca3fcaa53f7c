namespace Client.Diagnostics;

/// <summary>The functions that a test tool can call. Main thread only.</summary>
public sealed class Testrel : WorldSystem
{
    private readonly Dictionary<string, Func<string, string>> _handlers = [];
    private int _port = 27315;

    public static IReadOnlyCollection<string> RegisteredNames => Running._handlers.Keys;

    /// <summary>Where the next agent listens; 0 for any free port.</summary>
    public static int Port { get => Running._port; set => Running._port = value; }

    private static Testrel Running => World.Current.System<Testrel>();

    /// <param name="name">What the tool calls it.</param>
    /// <param name="handler">Gets the tool's text and gives the answer.</param>
    public static void Register(string name, Func<string, string> handler) => Running._handlers[name] = handler;

    public static void Unregister(string name) => Running._handlers.Remove(name);

    internal static string Call(string name, string text)
        => Running._handlers.TryGetValue(name, out Func<string, string>? handler) ? handler(text) : "no such func:" + name;
}
