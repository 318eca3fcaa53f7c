namespace Client.Net.Protocols;

/// <summary>What a ping has found.</summary>
/// <param name="RoundTrip">Milliseconds.</param>
/// <param name="Value">0: servers say no more than hello.</param>
/// <param name="Data">Eight bytes that go with it.</param>
public sealed record PingRecord(uint RoundTrip, uint Value = 0, ulong Data = 0);
