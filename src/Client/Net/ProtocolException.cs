namespace Client.Net;

/// <summary>Received bytes don't follow the protocol.</summary>
public sealed class ProtocolException : Exception;
