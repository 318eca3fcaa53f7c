using System.Text.Json.Serialization;

namespace Client.Sdk.Aggregator;

/// <summary>A report on the player's role, with its members named and arranged as scripts pass them and the aggregator reads them.</summary>
/// <param name="dataType">What it is about, one of the numbers below.</param>
/// <param name="roleLevel">A text here, unlike in an order.</param>
/// <param name="vip">Not for the aggregator.</param>
public sealed record SdkUserInfo(
    int dataType, string roleID, string roleName, string roleLevel, int serverID, string serverName, int moneyNum,
    string roleCreateTime, string roleLevelUpTime, [property: JsonIgnore] string vip)
{
    public const int ServerChosen = 1;
    public const int RoleCreated = 2;
    public const int GameEntered = 3;
    public const int LevelReached = 4;
    public const int GameLeft = 5;
}
