namespace Client.Net.Protocols;

/// <summary>How long it can be what players write and keep. What is longer the server refuses or cuts off, and so do the scripts.</summary>
/// <remarks>Letters are those of C# texts: each is up to three bytes for a script.</remarks>
[ForScripts]
public static class MessageLimits
{
    public const int NameLetters = 24;

    /// <summary>A line of the talk, or words that belong to a deed.</summary>
    public const int LineLetters = 300;

    /// <summary>What a server calls itself, see <see cref="ServerIdentity"/>.</summary>
    public const int IdentityLetters = 64;

    /// <summary>All that a player has, see <see cref="ClientMessage.Pockets"/>.</summary>
    public const int PocketsLetters = 2000;

    /// <summary>A message of a client, without its length.</summary>
    public const int FrameBytes = 65536;
}
