namespace Client.Sdk.Callbacks;

/// <summary>What the Zeph account service reports to the scripts.</summary>
[ForScripts]
public sealed class ZephCallbackObj
{
    public string? msg;
    public string? code;
    public string? openId;
    public int callBackEvent;
    public string? authCode;
    public int isSupport;
}
