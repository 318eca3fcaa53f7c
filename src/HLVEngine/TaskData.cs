namespace HLVEngine;

/// <summary>A player's tasks as the server sends them. What its three parts hold is between the server and its tools.</summary>
/// <param name="ServerTime">Seconds since 1970 when they came.</param>
/// <param name="TimeZoneBias">Minutes that local time lay behind UTC then.</param>
public sealed record TaskData(byte[][] Parts, int InitValue, uint ServerTime, int TimeZoneBias);
