namespace Client.Sdk.Aggregator;

/// <summary>What the scripts get of a login. Reports of payments and of real names fill a few members of their own.</summary>
[ForScripts]
public sealed class U8LoginResult
{
    public bool isSuc;

    public bool isSwitchAccount;

    public string? userID;

    /// <summary>The player's id with the channel behind the aggregator.</summary>
    public string? sdkUserID;

    public string? username;

    public string? sdkUsername;

    public string? token;

    /// <summary>How strictly the time that a minor plays is limited.</summary>
    public string? andiAddictionLevel;

    /// <summary>Whether the player is a guest for now.</summary>
    public bool isTemp;

    /// <summary>Years.</summary>
    public int age;

    public string? birth;

    public string? oaid;

    public string? imei;

    public string? idfa;
}
