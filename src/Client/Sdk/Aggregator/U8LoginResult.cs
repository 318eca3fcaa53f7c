namespace Client.Sdk.Aggregator;

/// <summary>What the scripts get of a login. Reports of payments and of real names fill a few members of their own.</summary>
[ForScripts]
public sealed class U8LoginResult
{
    public bool isSuc { get; set; }

    public bool isSwitchAccount { get; set; }

    public string? userID { get; set; }

    /// <summary>The player's id with the channel behind the aggregator.</summary>
    public string? sdkUserID { get; set; }

    public string? username { get; set; }

    public string? sdkUsername { get; set; }

    public string? token { get; set; }

    /// <summary>How strictly the time that a minor plays is limited.</summary>
    public string? andiAddictionLevel { get; set; }

    /// <summary>Whether the player is a guest for now.</summary>
    public bool isTemp { get; set; }

    /// <summary>Years.</summary>
    public int age { get; set; }

    public string? birth { get; set; }

    public string? oaid { get; set; }

    public string? imei { get; set; }

    public string? idfa { get; set; }
}
