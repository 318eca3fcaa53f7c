namespace Client.Net.Transport;

/// <summary>What a client tells its owner.</summary>
public enum NetEvent
{
    SessionAdded = 1,
    LinkLost = 2,
    SessionAborted = 3,
    PingResult = 4,
    SessionDeleted = 5,

    /// <summary>By the client's own wish.</summary>
    Disconnected = 100,
    ProtocolReceived = 1125,
}
