using System.Text.Json.Serialization;

namespace Client.Sdk.Aggregator;

/// <summary>A report on the player's role, with its members named and arranged as the aggregator reads them.</summary>
public sealed class SdkUserInfo
{
    // What the report is about.
    public const int ServerChosen = 1;
    public const int RoleCreated = 2;
    public const int GameEntered = 3;
    public const int LevelReached = 4;
    public const int GameLeft = 5;

    private const int FieldCount = 10;

    public SdkUserInfo() { }

    /// <inheritdoc cref="SdkRecord(string[])"/>
    public SdkUserInfo(string[] fields)
    {
        if (fields.Length < FieldCount)
            throw new ArgumentException($"a role's data has {FieldCount} fields, not {fields.Length}", nameof(fields));
        dataType = SdkRecord.Number(fields[0]);
        roleID = fields[1];
        roleName = fields[2];
        roleLevel = fields[3];
        serverID = SdkRecord.Number(fields[4]);
        serverName = fields[5];
        moneyNum = SdkRecord.Number(fields[6]);
        roleCreateTime = fields[7];
        roleLevelUpTime = fields[8];
        vip = fields[9];
    }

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
