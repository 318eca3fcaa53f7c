namespace Client.Sdk.Callbacks;

/// <summary>What the SDK of channel 1 reports to the scripts; each event fills the fields that it needs.</summary>
[ForScripts]
public sealed class RQCallbackObj
{
    public int callBackEvent;
    public string? msg;

    /// <summary>"0" for success, "-1" for a failure, "-2" when the player gave up, "10000" when the SDK says nothing.</summary>
    public string? code;
    public string? userName;
    public string? uid;
    public string? openId;
    public string? channel;
    public string? adChannel;
    public string? android_id;
    public string? mac;
    public string? imei;
    public string? device_type;
    public string? brand;
    public string? operators;
    public string? net_type;
    public string? ppi;
    public string? sdk_version;
    public string? device_id;
    public string? iscircle;
    public int canShow;
    public string? roleLevelThreshold;
    public string? fileID;
    public string? result;
    public string? url;
}
