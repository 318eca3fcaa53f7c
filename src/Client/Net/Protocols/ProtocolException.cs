namespace Client.Net.Protocols;

/// <summary>Received bytes don't follow the protocol; nothing behind them can be trusted.</summary>
public sealed class ProtocolException(string message) : Exception(message);
