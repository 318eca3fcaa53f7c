namespace Client.Net.Protocols;

/// <summary>
/// What a client sends after the login. Each frame is its length in 32 bits without these, this number in 16 bits with the
/// low byte first, and the fields.
/// </summary>
/// <remarks>Server, client and scripts all take the numbers from here.</remarks>
[ForScripts]
public enum ClientMessage : ushort
{
    /// <summary>Commands of the client's own; the server has no use for them yet.</summary>
    MoveCommand = 1,
    HostTaskData = 22,
    MoveSyncPacket = 116,

    /// <summary>The player goes: place (x, y, z), the server's time in 64 bits; direction, speed and state in 16 bits each.</summary>
    Move = 1001,

    /// <summary>A text for everybody.</summary>
    Chat = 1002,

    /// <summary>A number of 64 bits that comes back.</summary>
    Ping = 1003,

    /// <summary>The player uses a skill: its id in 16 bits.</summary>
    Perform = 1004,

    /// <summary>The player has hit Jun, with whom all practise: the damage in 16 bits.</summary>
    Hit = 1005,

    /// <summary>The player does something else that the others see: its name among the scripts, and words that belong to it.</summary>
    Act = 1006,

    /// <summary>What the player has, his garden too, as a text that comes back after the next login.</summary>
    Pockets = 1011,

    /// <summary>A recorded message for everybody: its compressed sound.</summary>
    Voice = 1012,
}
