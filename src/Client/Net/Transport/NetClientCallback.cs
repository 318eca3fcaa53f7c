namespace Client.Net.Transport;

/// <summary>Hears of a client's events, on the threads of the network.</summary>
/// <param name="data">The received message or the result; none for the other events.</param>
/// <param name="session">None when there is none.</param>
/// <param name="what">The event.</param>
public delegate void NetClientCallback(object? data, NetSession? session, NetEvent what);
