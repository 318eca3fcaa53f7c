namespace Client.Net;

/// <summary>The connection to the game server.</summary>
public sealed partial class VXGameSession
{
    /// <summary>The kinds of game data that the scripts read themselves, each under its own number.</summary>
    public static Dictionary<int, int> GameDataSendFilterList { get; } = [];
}
