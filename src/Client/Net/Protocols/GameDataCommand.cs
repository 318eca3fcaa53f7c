namespace Client.Net.Protocols;

/// <summary>Commands of the server that the client reads by itself and hands to the scripts field by field.</summary>
/// <remarks>Their fields have the low byte first. Whatever isn't listed here goes to the scripts whole.</remarks>
public enum GameDataCommand : ushort
{
    /// <summary>Somebody goes: id, place, and three numbers of 16 bits.</summary>
    Move = 26,

    /// <summary>Somebody turns: id, and two numbers of 16 bits.</summary>
    Turn = 27,

    /// <summary>The server's time in milliseconds, and a flag.</summary>
    ServerTime = 31,

    /// <summary>Somebody's properties have changed: id, how many, and each with its change.</summary>
    PropertyChange = 36,

    /// <summary>Id, skill, stage, and flags for what follows.</summary>
    PerformSkill = 86,

    /// <summary>Somebody stops what he does: id, and three numbers of 16 bits.</summary>
    StopSession = 91,

    /// <summary>Who has hit whom, the damage, and flags for what follows.</summary>
    BeAttacked = 117,
}
