namespace Client.Net.Session;

/// <summary>What the scripts are told when the link is gone.</summary>
internal enum DisconnectReason
{
    None = 0,

    /// <summary>Nothing comes any more.</summary>
    LinkLost = 1,

    /// <summary>The server has ended the connection, or there was never one.</summary>
    Ended = 2,
}
