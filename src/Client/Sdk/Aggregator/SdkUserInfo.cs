using System.Text.Json.Serialization;

namespace Client.Sdk.Aggregator;

/// <summary>A report on the player's role, with its members named and arranged as scripts pass them and the aggregator reads them.</summary>
public sealed class SdkUserInfo
{
    // What the report is about.
    public const int ServerChosen = 1;
    public const int RoleCreated = 2;
    public const int GameEntered = 3;
    public const int LevelReached = 4;
    public const int GameLeft = 5;

    public int dataType { get; set; }

    public string? roleID { get; set; }

    public string? roleName { get; set; }

    /// <summary>A text here, unlike in an order.</summary>
    public string? roleLevel { get; set; }

    public int serverID { get; set; }

    public string? serverName { get; set; }

    public int moneyNum { get; set; }

    public string? roleCreateTime { get; set; }

    public string? roleLevelUpTime { get; set; }

    [JsonIgnore] // the aggregator doesn't want it
    public string? vip { get; set; }
}
