namespace Client.Net.Session;

/// <summary>What the game session waits for. Most of them end the link when they take too long.</summary>
public enum OvertimeCheckId
{
    None = 0,

    /// <summary>The connection to the server.</summary>
    Connect = 1,

    /// <summary>Without consequences.</summary>
    Check2 = 2,
    Check3 = 3,
    Check4 = 4,
    Check5 = 5,

    /// <summary>Is only counted.</summary>
    Lag = 6,
    Check7 = 7,
    Check8 = 8,
    Check9 = 9,
}
