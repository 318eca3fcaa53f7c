namespace Client.Net.Transport;

/// <summary>Which types of messages may come in some phase of a connection, and how long it may last.</summary>
/// <param name="timeout">Below 1: as long as it likes.</param>
public sealed class SessionState(long timeout)
{
    private static readonly Dictionary<string, SessionState> States = [];

    private readonly HashSet<int> _allowedTypes = [];

    /// <summary>A copy that can be changed by itself.</summary>
    public SessionState(SessionState other) : this(other.Timeout) => _allowedTypes.UnionWith(other._allowedTypes);

    public long Timeout => timeout;

    /// <param name="name">In any letter case.</param>
    public static SessionState? Get(string name) => States.GetValueOrDefault(name.ToUpperInvariant());

    /// <summary>Makes a state known by a name.</summary>
    public static void Add(string name, SessionState state) => States.Add(name.ToUpperInvariant(), state);

    public void AddType(int type) => _allowedTypes.Add(type);

    public bool Allows(int type) => _allowedTypes.Contains(type);

    public bool InTime(long time) => timeout < 1 || time < timeout;
}
