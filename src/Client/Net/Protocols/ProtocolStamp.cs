namespace Client.Net.Protocols;

/// <summary>When a message has come.</summary>
/// <param name="recvTime">Milliseconds since 1970, UTC.</param>
public readonly record struct ProtocolStamp(double recvTime);
