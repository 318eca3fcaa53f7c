namespace GameServer;

/// <summary>Commands that the client reads by itself and hands to the scripts field by field.</summary>
internal enum GameDataCommand : ushort
{
    /// <summary>The server's time in milliseconds, and a flag.</summary>
    ServerTime = 31,

    /// <summary>Id, skill, stage, and flags for what follows.</summary>
    PerformSkill = 86,

    /// <summary>Who has hit whom, the damage, and flags for what follows.</summary>
    BeAttacked = 117,
}
