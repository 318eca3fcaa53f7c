namespace Client.Net.Protocols;

/// <summary>What a ping has found.</summary>
/// <param name="RoundTrip">Milliseconds.</param>
public sealed record NetRecord(uint RoundTrip);
