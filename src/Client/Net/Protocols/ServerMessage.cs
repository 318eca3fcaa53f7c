namespace Client.Net.Protocols;

/// <summary>What the server sends. Each frame is its length in 32 bits, itself included, this number in 16 bits, and the fields.</summary>
/// <remarks>Server, client and scripts all take the numbers from here.</remarks>
[ForScripts]
public enum ServerMessage : ushort
{
    /// <summary>Who is there? The client answers with name and password.</summary>
    Challenge = 1,

    /// <summary>Random bytes. The client answers with its own; whatever the server sends from then on is packed.</summary>
    KeyExchange = 2,

    /// <summary>A command whose fields have their low byte first, see <see cref="GameDataCommand"/>.</summary>
    GameData = 34,

    /// <summary>The login has succeeded: the player's id, name and token.</summary>
    Welcome = 100,

    /// <summary>The login has failed: why, as a text in English that the game translates. The connection ends.</summary>
    Refused = 101,

    /// <summary>Somebody is here: id, name, place (x, y, z) and direction.</summary>
    PlayerEnter = 102,

    /// <summary>Somebody has left: id.</summary>
    PlayerLeave = 103,

    /// <summary>Somebody says something: id, name, text.</summary>
    Chat = 104,

    /// <summary>The answer to a ping: its own number.</summary>
    Pong = 105,

    /// <summary>Somebody goes: id, and what his game has said, see <see cref="ClientMessage.Move"/>.</summary>
    PlayerMove = 106,

    /// <summary>Somebody does something: id, and what his game has said, see <see cref="ClientMessage.Act"/>.</summary>
    Act = 107,

    /// <summary>What the server calls itself, see <see cref="ServerIdentity"/>. Comes once, after the welcome.</summary>
    Identity = 108,

    /// <summary>What the player has, as his game wrote it down. Comes once, after the identity.</summary>
    Pockets = 111,

    /// <summary>Somebody has recorded a message: id, name, and the compressed sound.</summary>
    Voice = 112,
}
