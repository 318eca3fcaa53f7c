namespace Client.Sdk.Callbacks;

/// <summary>What the OZ channel reports to the scripts. Texts that it doesn't send are missing.</summary>
[ForScripts]
public sealed class OZSDKCallbackObj
{
    public string? msg;
    public int code;

    /// <summary>The player's id with the channel.</summary>
    public string? uid;
    public string? session;
}
